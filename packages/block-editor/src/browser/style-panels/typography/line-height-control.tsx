import { __experimentalNumberControl as NumberControl } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';

/** The line height of most themes, at which the control starts if there is no value. */
const USUAL = 1.5;

interface LineHeightControlProps {
	/** The line height as a multiple of the font size. */
	value?: string | number;
	onChange: (value: number | undefined) => void;
}

/** The control for the height of a text's lines. */
export const LineHeightControl = (props: LineHeightControlProps) => (
	<NumberControl
		{...props}
		label={__('Line height')}
		className="block-editor-line-height-control"
		min={0}
		step={0.1}
		spinControls="custom"
		initialPosition={USUAL}
		placeholder={String(USUAL)}
	/>
);
