import { UnitControl } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { toLineHeightFactor } from '../styles/line-height';

/** What most themes have where nothing is set. */
const BASE_DEFAULT_VALUE = 1.5;

interface LineHeightControlProps {
	/** A factor of the font size, or whatever else CSS takes; nothing or an empty text where none is set. */
	value?: string | number;
	onChange: (value: number) => void;
}

/** A row that sets how far the lines of a text stand apart. */
export const LineHeightControl = ({ value, onChange }: LineHeightControlProps): ReactNode => (
	<UnitControl
		label={__('Line Height')}
		min={1}
		max={5}
		step={0.01}
		units={false}
		value={toLineHeightFactor(value) ?? BASE_DEFAULT_VALUE}
		onChange={onChange}
	/>
);
