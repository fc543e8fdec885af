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
	/** What of the labelled thing the number is. */
	settingLabel?: string;
	/** The unit as it is read after the value. */
	unitLabel?: string;
	value?: number;
	/** The value to begin with where there is none, or 0. */
	defaultValue?: number;
	onChange: (value: number) => void;
	min?: number;
	max?: number;
	step?: number;
	decimalNum?: number;
	/** Whether the number can be typed too. */
	shouldDisplayTextInput?: boolean;
	openUnitPicker?: () => void;
	/** Above the buttons. */
	preview?: ReactNode;
	/** After the typed number. */
	children?: ReactNode;
}

/** A row for a number that goes up and down by steps, faster while a button is held. */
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

	/** Answers whether the value has room for it. */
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
	// Large letters leave the buttons no room beside the label: they go below it.
	row: { flexWrap: 'wrap', justifyContent: 'flex-end' },
	column: { flexDirection: 'column', alignItems: 'stretch' },
});
