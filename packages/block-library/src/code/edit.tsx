import { MONOSPACE, useColors } from '@veltrane/components/style';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import {
	type PreservedTextEditProps,
	PreservedTextBox,
	PreservedTextField,
} from '../text/preserved-text-field';

const FONT_SIZE = 14;

export function CodeEdit({ style, ...props }: PreservedTextEditProps): ReactNode {
	return (
		<PreservedTextBox>
			<PreservedTextField
				{...props}
				style={{ fontSize: style?.fontSize ?? FONT_SIZE }}
				fontFamily={MONOSPACE}
				accessibilityLabel={__('Code')}
				placeholder={__('Write code…')}
				placeholderTextColor={useColors().secondaryText}
			/>
		</PreservedTextBox>
	);
}
