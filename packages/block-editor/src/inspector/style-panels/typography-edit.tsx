import { FontSizePicker, PanelBody } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { LineHeightControl } from '../line-height';
import { type TypographyProps, useTypography } from './use-typography';

/** The settings for the font size and the line height of a block's text. */
export function TypographyEdit(props: TypographyProps): ReactNode {
	const controls = useTypography(props);
	return (
		<PanelBody title={__('Typography')}>
			<FontSizePicker {...controls.fontSize} />
			<LineHeightControl {...controls.lineHeight} />
		</PanelBody>
	);
}
