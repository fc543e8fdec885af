import { UnitControl } from '@veltrane/components';
import { __ } from '@veltrane/i18n';
import type { ReactNode } from 'react';
import { toLineHeightFactor } from '../styles/line-height';

/** The line height of most themes, which is shown if none is set. */
const BASE_DEFAULT_VALUE = 1.5;

interface LineHeightControlProps {
	/** A factor of the font size, or any other CSS value. Undefined or empty if no line height is set. */
	value?: string | number;
	onChange: (value: number) => void;
}

/** A setting for the line height of a text. */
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
