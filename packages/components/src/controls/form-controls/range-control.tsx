import { memo } from 'react';

import type { IconSource } from '../../basics/icon';
import { getDefaultPosition, RangeCell } from '../range-cell';
import type { RangeCellProps } from '../range-cell';
import { StepperCell } from '../stepper-cell';
import { describeControl } from './describe-control';
import type { ControlProps } from './describe-control';

export interface RangeControlProps
	extends Omit<RangeCellProps, 'defaultValue' | 'help' | 'type'>, ControlProps {
	/** A stepper suits a few whole numbers; without it the number is slid or typed. */
	type?: 'stepper';
	min?: number;
	max?: number;
	/** What is being typed, where the owner keeps that apart; null for nothing. */
	currentInput?: number | null;
	/** The number to begin with where there is none. */
	initialPosition?: number;
	/** For a browser's slider, as are the next two. */
	beforeIcon?: IconSource;
	afterIcon?: IconSource;
	allowReset?: boolean;
}

/** A number within bounds. */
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
