import { __experimentalNumberControl as NumberControl } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';

/** What most themes have where nothing is set. */
const USUAL = 1.5;

interface LineHeightControlProps {
	/** A factor of the font size. */
	value?: string | number;
	onChange: (value: number | undefined) => void;
}

/** How far the lines of a text stand apart. */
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
