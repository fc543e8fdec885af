import { memo } from 'react';

import type { IconSource } from '../../basics/icon';
import { getDefaultPosition, RangeCell } from '../range-cell';
import type { RangeCellProps } from '../range-cell';
import { StepperCell } from '../stepper-cell';
import { describeControl } from './describe-control';
import type { ControlProps } from './describe-control';

export interface RangeControlProps
	extends Omit<RangeCellProps, 'defaultValue' | 'help' | 'type'>, ControlProps {
	/** "stepper" suits a few whole numbers. Without it, the control is a slider. */
	type?: 'stepper';
	min?: number;
	max?: number;
	/**
	 * The number that is being typed, if the caller keeps it separately from the value; null if nothing is
	 * being typed.
	 */
	currentInput?: number | null;
	/** The number to start from if there is no value. */
	initialPosition?: number;
	/** This property and the next two are for a browser's slider. */
	beforeIcon?: IconSource;
	afterIcon?: IconSource;
	allowReset?: boolean;
}

/** A control for a number within bounds. */
export const RangeControl = memo(function RangeControl({
	type,
	min,
	max,
	currentInput,
	initialPosition,
	...props
}: RangeControlProps) {
	const { label, value, onChange, separatorType, disabled } = props;
	if (type === 'stepper') {
		return <StepperCell {...{ label, min, max, value, onChange, separatorType, disabled }} />;
	}
	return (
		<RangeCell
			minimumValue={min}
			maximumValue={max}
			{...props}
			{...describeControl('range', props)}
			defaultValue={getDefaultPosition({ value, currentInput, initialPosition })}
		/>
	);
});
