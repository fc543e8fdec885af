import Slider from '@react-native-community/slider';
import { useState } from 'react';
import type { ReactNode } from 'react';
import { I18nManager, Platform, StyleSheet, View } from 'react-native';

import { AdjustableRow, useAnnouncement } from '../adjustable-row';
import { Cell, LockIcon } from '../cell';
import type { CellProps } from '../cell';
import { spacing, useColors } from '../../style';
import { useControlLabel } from '../use-control-label';
import { toFixed } from './number-text';
import { RangeTextInput } from './range-text-input';
import { useCurrentValue } from './use-current-value';

export interface RangeCellProps extends Omit<CellProps, 'value' | 'defaultValue' | 'onChange'> {
	label?: string;
	value?: number;
	/** The value to begin with where there is none, or 0. */
	defaultValue?: number;
	minimumValue?: number;
	maximumValue?: number;
	decimalNum?: number;
	/** Called with every new value, also while the slider moves. */
	onChange: (value: number) => void;
	/** Called with the value that a change ends with. */
	onComplete?: (value: number) => void;
	/** Before the slider. */
	preview?: ReactNode;
	/** The number is a place on a picture, which doesn't turn round where texts run from the right. */
	isFromLeft?: boolean;
	/** Whether the number can be typed too. */
	shouldDisplayTextInput?: boolean;
	/** The unit as it is read after the value. */
	unitLabel?: string;
	/** What of the labelled thing the number is. */
	settingLabel?: string;
	openUnitPicker?: () => void;
	minimumTrackTintColor?: string;
	maximumTrackTintColor?: string;
	thumbTintColor?: string;
	/** After the typed number. */
	children?: ReactNode;
}

/** A row for a number within bounds: it is slid, typed, or stepped by a screen reader. */
export function RangeCell({
	label = '',
	value: givenValue,
	defaultValue,
	minimumValue = 0,
	maximumValue,
	step,
	decimalNum = 0,
	onChange,
	onComplete,
	disabled = false,
	preview,
	isFromLeft = false,
	shouldDisplayTextInput = true,
	unitLabel = '',
	settingLabel,
	openUnitPicker,
	minimumTrackTintColor,
	maximumTrackTintColor,
	thumbTintColor,
	cellContainerStyle,
	children,
	...cellProps
}: RangeCellProps) {
	const { accent, separator } = useColors();
	const isIOS = Platform.OS === 'ios';
	const announce = useAnnouncement();
	const controlLabel = useControlLabel(label);
	const [value, setValue] = useCurrentValue({ value: givenValue, defaultValue, min: minimumValue });
	// Under a finger the slider isn't told where it stands: it may have moved on meanwhile.
	const [heldPosition, setHeldPosition] = useState<number>();

	const change = (next: number) => {
		setValue(next);
		onChange(next);
	};
	const changeAndComplete = (next: number) => {
		change(next);
		onComplete?.(next);
	};
	const adjust = (difference: number) => {
		const next = toFixed(value + difference, decimalNum);
		if (next >= minimumValue && next <= (maximumValue ?? Infinity)) {
			changeAndComplete(next);
			announce(`${next} ${unitLabel},  ${label}`);
		}
	};

	return (
		<AdjustableRow
			{...{ label, settingLabel, value, unitLabel, openUnitPicker, disabled }}
			onIncrement={() => adjust(step ?? SPOKEN_STEP)}
			onDecrement={() => adjust(-(step ?? SPOKEN_STEP))}
		>
			<Cell
				{...cellProps}
				label={label}
				accessible={false}
				editable={false}
				leftAlign
				activeOpacity={1}
				disabled={disabled}
				showLockIcon={false}
				cellContainerStyle={[styles.container, cellContainerStyle]}
			>
				<View style={styles.row}>
					{preview}
					<Slider
						testID={`Slider ${label}`}
						accessibilityLabel={controlLabel}
						style={styles.slider}
						inverted={isFromLeft && I18nManager.isRTL}
						value={heldPosition ?? value}
						minimumValue={minimumValue}
						maximumValue={maximumValue ?? 10}
						step={step ?? 1}
						// The row keeps touches from it anyway; on iOS it would fade once more.
						disabled={disabled && !isIOS}
						onSlidingStart={() => setHeldPosition(value)}
						onValueChange={(position) => change(toFixed(position, decimalNum))}
						onSlidingComplete={(position) => {
							setHeldPosition(undefined);
							onComplete?.(toFixed(position, decimalNum));
						}}
						minimumTrackTintColor={minimumTrackTintColor ?? accent}
						maximumTrackTintColor={maximumTrackTintColor ?? (isIOS ? separator : '#909090')}
						thumbTintColor={thumbTintColor ?? (isIOS ? undefined : accent)}
					/>
					{shouldDisplayTextInput && (
						<RangeTextInput
							label={label}
							value={value}
							min={minimumValue}
							max={maximumValue ?? 10}
							decimalNum={decimalNum}
							onChange={changeAndComplete}
						>
							{children}
						</RangeTextInput>
					)}
					{disabled && <LockIcon />}
				</View>
			</Cell>
		</AdjustableRow>
	);
}

/** How far a screen reader goes at a time where the steps aren't given. */
const SPOKEN_STEP = 5;

const styles = StyleSheet.create({
	container: { flexDirection: 'column', alignItems: 'stretch', paddingTop: 13 },
	row: {
		flexDirection: 'row',
		alignItems: 'center',
		flexGrow: 1,
		flexShrink: 1,
		columnGap: spacing.small,
		// It is no value at the end of the row, but fills a row of its own.
		marginStart: -spacing.small,
		paddingVertical: Platform.OS === 'ios' ? 6 : 8,
	},
	slider: {
		flexGrow: 1,
		flexShrink: 1,
		minHeight: 48,
		// Android's slider leaves room on both sides.
		marginStart: Platform.OS === 'android' ? -6 : 0,
	},
});
