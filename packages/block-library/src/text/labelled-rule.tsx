import { HorizontalRule } from '@veltrane/components';
import { usePreferredColorSchemeStyle } from '@veltrane/compose';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

const styles = StyleSheet.create({
	text: { color: '#87a6bc', textDecorationStyle: 'solid', textTransform: 'uppercase' },
	textDark: { color: '#a7aaad' },
});

/** A line through the post that says what happens there. */
export function LabelledRule({ text }: { text: string }): ReactNode {
	return (
		<HorizontalRule
			text={text}
			textStyle={usePreferredColorSchemeStyle(styles.text, styles.textDark)}
		/>
	);
}
