import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { AdjustableRow, useAnnouncement } from '../adjustable-row';
import { Cell } from '../cell';
import type { CellProps } from '../cell';
import { RangeTextInput, toFixed, useCurrentValue } from '../range-cell';
import { Stepper } from './stepper';
import { useHeldPress } from './use-held-press';

export interface StepperCellProps extends Pick<
	CellProps,
	'cellContainerStyle' | 'disabled' | 'icon' | 'separatorType' | 'style'
> {
	label?: string;
	/** The name of the property that has this value, such as "Width". Without it, screen readers say "Value". */
	settingLabel?: string;
	/** The unit as screen readers say it after the value. */
	unitLabel?: string;
	value?: number;
	/** The value to start from if `value` is missing or 0. */
	defaultValue?: number;
	onChange: (value: number) => void;
	min?: number;
	max?: number;
	step?: number;
	decimalNum?: number;
	/** Whether the number can also be typed. */
	shouldDisplayTextInput?: boolean;
	openUnitPicker?: () => void;
	/** Content above the buttons. */
	preview?: ReactNode;
	/** Content after the typed number. */
	children?: ReactNode;
}

/** A row for a number that two buttons change in steps, faster and faster while a button is held. */
export function StepperCell({
	label = '',
	settingLabel,
	unitLabel = '',
	value: givenValue,
	defaultValue,
	onChange,
	min = 0,
	max = Infinity,
	step = 1,
	decimalNum = 0,
	shouldDisplayTextInput = false,
	openUnitPicker,
	preview,
	disabled = false,
	cellContainerStyle,
	children,
	...cellProps
}: StepperCellProps) {
	const announce = useAnnouncement();
	const [value] = useCurrentValue({ value: givenValue, defaultValue, min });

	/** Changes the value by the difference if the result is within the bounds, and returns whether it is. */
	const adjust = (difference: number) => {
		const next = toFixed(value + difference, decimalNum);
		const isWithin = difference < 0 ? next >= min : next <= max;
		if (isWithin) {
			onChange(next);
			announce(`${next} ${unitLabel} ${label}`);
		}
		return isWithin;
	};
	const press = useHeldPress(adjust);

	return (
		<AdjustableRow
			{...{ label, settingLabel, value, unitLabel, openUnitPicker, disabled }}
			onIncrement={() => adjust(step)}
			onDecrement={() => adjust(-step)}
		>
			<Cell
				{...cellProps}
				label={label}
				accessible={false}
				editable={false}
				leftAlign
				disabled={disabled}
				cellContainerStyle={[
					preview === undefined ? styles.row : styles.column,
					cellContainerStyle,
				]}
			>
				{preview}
				<Stepper
					value={value}
					isMinValue={value <= min}
					isMaxValue={value >= max}
					onPressInDecrement={() => press.start(-step)}
					onPressInIncrement={() => press.start(step)}
					onPressOut={press.stop}
					shouldDisplayTextInput={shouldDisplayTextInput}
				>
					{shouldDisplayTextInput && (
						<RangeTextInput {...{ label, value, min, max, decimalNum, onChange }}>
							{children}
						</RangeTextInput>
					)}
				</Stepper>
			</Cell>
		</AdjustableRow>
	);
}

const styles = StyleSheet.create({
	// With large letters, there is no room for the buttons beside the label, so they move below it.
	row: { flexWrap: 'wrap', justifyContent: 'flex-end' },
	column: { flexDirection: 'column', alignItems: 'stretch' },
});
