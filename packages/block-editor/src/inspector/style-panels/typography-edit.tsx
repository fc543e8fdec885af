import { FontSizePicker, PanelBody } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { InspectorControls } from '../inspector-controls';
import { LineHeightControl } from '../line-height';
import type { StylePanelProps } from './use-attributes';
import { useTypography } from './use-typography';

/** The size and the line height of a block's text, in its settings. */
export function TypographyEdit(props: StylePanelProps): ReactNode {
	const controls = useTypography(props);
	return (
		controls && (
			<InspectorControls>
				<PanelBody title={__('Typography')}>
					<FontSizePicker {...controls.fontSize} />
					<LineHeightControl {...controls.lineHeight} />
				</PanelBody>
			</InspectorControls>
		)
	);
}
