import type { ReactNode } from 'react';
import { StyleSheet, Text as NativeText } from 'react-native';

export interface TextProps {
	/** The name of the text's style. */
	variant?: string;
	children?: ReactNode;
}

const variants = StyleSheet.create({
	'title.large': { fontWeight: '400', fontSize: 32, lineHeight: 40 },
	'title.medium': { fontWeight: '400', fontSize: 24, lineHeight: 32 },
	'title.small': { fontWeight: '400', fontSize: 20, lineHeight: 28 },
	subtitle: { fontWeight: '600', fontSize: 16, lineHeight: 24 },
	'subtitle.small': { fontWeight: '600', fontSize: 14, lineHeight: 20 },
	body: { fontWeight: '400' },
	'body.large': { fontWeight: '400', fontSize: 16, lineHeight: 24 },
	'body.small': { fontWeight: '400', fontSize: 14, lineHeight: 20 },
	button: { fontWeight: '600', fontSize: 14, lineHeight: 20 },
	caption: { fontWeight: '400', fontSize: 12, lineHeight: 16 },
	label: { fontWeight: '600', fontSize: 12, lineHeight: 16 },
	sectionheading: {
		fontWeight: '500',
		fontSize: 11,
		lineHeight: 11 * 1.4,
		textTransform: 'uppercase',
		color: '#757575',
	},
});

/** A text in one of the kit's styles. */
export const Text = ({ variant = 'body', children }: TextProps) => (
	<NativeText style={(variants as Record<string, object>)[variant]}>{children}</NativeText>
);
