import { MONOSPACE } from '@veltrane/components/style';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import {
	type PreservedTextEditProps,
	PreservedTextBox,
	PreservedTextField,
} from '../text/preserved-text-field';

const styles = StyleSheet.create({
	// If the theme has a background of its own, the text has no box around it.
	noBackground: { paddingVertical: 0, paddingHorizontal: 0, backgroundColor: 'transparent' },
});

export function PreformattedEdit({ style = {}, ...props }: PreservedTextEditProps): ReactNode {
	const { backgroundColor, baseColors, color, fontSize } = style;
	return (
		<PreservedTextBox
			style={backgroundColor ? { backgroundColor } : baseColors?.color && styles.noBackground}
		>
			<PreservedTextField
				{...props}
				style={{ fontSize, color, backgroundColor }}
				fontFamily={MONOSPACE}
				accessibilityLabel={__('Preformatted text')}
				placeholder={__('Write preformatted text…')}
			/>
		</PreservedTextBox>
	);
}
