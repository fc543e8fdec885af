import { MONOSPACE } from '@veltrane/components/style';
import { usePreferredColorScheme } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import {
	type PreservedTextEditProps,
	PreservedTextBox,
	PreservedTextField,
} from '../text/preserved-text-field';

const FONT_SIZE = 14;
const PLACEHOLDER_COLOR = { light: '#87a6bc', dark: '#646970' };

export function CodeEdit({ style, ...props }: PreservedTextEditProps): ReactNode {
	return (
		<PreservedTextBox>
			<PreservedTextField
				{...props}
				style={{ fontSize: style?.fontSize ?? FONT_SIZE }}
				fontFamily={MONOSPACE}
				accessibilityLabel={__('Code')}
				placeholder={__('Write code…')}
				placeholderTextColor={PLACEHOLDER_COLOR[usePreferredColorScheme()]}
			/>
		</PreservedTextBox>
	);
}
