import { FontSizePicker, PanelBody } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import type { StylePanelProps } from '../../inspector/style-panels/use-attributes';
import {
	type TypographyProps,
	useOfferedSizes,
	useTypography,
} from '../../inspector/style-panels/use-typography';
import { LineHeightControl } from '../style-panels';
import { InspectorControls } from './inspector-controls';

/** The controls for the size and the line height of a block's text, in the block's settings. */
export function TextPanel(props: StylePanelProps): ReactNode {
	const offered = useOfferedSizes(props);
	return (
		offered && (
			<InspectorControls>
				<Typography {...props} offered={offered} />
			</InspectorControls>
		)
	);
}

function Typography(props: TypographyProps): ReactNode {
	const controls = useTypography(props);
	return (
		<PanelBody title={__('Typography')}>
			<FontSizePicker {...controls.fontSize} withSlider />
			<LineHeightControl {...controls.lineHeight} />
		</PanelBody>
	);
}
