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
	/** The value to start from if `value` is missing or 0. */
	defaultValue?: number;
	minimumValue?: number;
	maximumValue?: number;
	decimalNum?: number;
	/** Called with every new value, also while the slider moves. */
	onChange: (value: number) => void;
	/** Called with the final value of a change. */
	onComplete?: (value: number) => void;
	/** Content before the slider. */
	preview?: ReactNode;
	/**
	 * Whether the number is a position on a picture. The slider is then not mirrored in right-to-left
	 * languages.
	 */
	isFromLeft?: boolean;
	/** Whether the number can also be typed. */
	shouldDisplayTextInput?: boolean;
	/** The unit as screen readers say it after the value. */
	unitLabel?: string;
	/** The name of the property that has this value, such as "Width". Without it, screen readers say "Value". */
	settingLabel?: string;
	openUnitPicker?: () => void;
	minimumTrackTintColor?: string;
	maximumTrackTintColor?: string;
	thumbTintColor?: string;
	/** Content after the typed number. */
	children?: ReactNode;
}

/** A row for a number within bounds, which users slide or type, or change in steps with a screen reader. */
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
	// While a finger moves the slider, the slider's `value` stays the same: an update would be late and move
	// the slider back.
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
						// The row blocks touches on the slider anyway. On iOS, a disabled slider would be
						// dimmed a second time.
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

/** The step that a screen reader makes if `step` isn't given. */
const SPOKEN_STEP = 5;

const styles = StyleSheet.create({
	container: { flexDirection: 'column', alignItems: 'stretch', paddingTop: 13 },
	row: {
		flexDirection: 'row',
		alignItems: 'center',
		flexGrow: 1,
		flexShrink: 1,
		columnGap: spacing.small,
		// Removes the margin that a `Cell` puts before its children, because the slider has a line of its
		// own.
		marginStart: -spacing.small,
		paddingVertical: Platform.OS === 'ios' ? 6 : 8,
	},
	slider: {
		flexGrow: 1,
		flexShrink: 1,
		minHeight: 48,
		// Android's slider leaves some space on both sides.
		marginStart: Platform.OS === 'android' ? -6 : 0,
	},
});
