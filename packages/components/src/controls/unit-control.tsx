import { __, sprintf } from '@veltrane/i18n';
import { memo, useRef } from 'react';
import { Platform, Pressable, Text, View } from 'react-native';

import { CSS_UNITS, getAccessibleLabelForUnit } from '../css/css-units';
import type { CssUnit } from '../css/css-units';
import { Picker } from '../sheet/picker';
import type { PickerHandle } from '../sheet/picker';
import { getDefaultPosition, RangeCell } from './range-cell';
import type { RangeCellProps } from './range-cell';
import { StepperCell } from './stepper-cell';
import { createStyles, fontSize, spacing, TOUCH_TARGET } from '../style';

export interface UnitControlProps extends Omit<
	RangeCellProps,
	'children' | 'decimalNum' | 'defaultValue' | 'maximumValue' | 'minimumValue'
> {
	min?: number;
	max?: number;
	/** The current unit, such as "px". */
	unit?: string;
	/** The available units, or `false` for a number without a unit. */
	units?: readonly CssUnit[] | false;
	onUnitChange?: (unit: string) => void;
	/** The number that is being typed, if the caller keeps it separately from the value. */
	currentInput?: number | null;
	/** The quantity to start from if there is no value. */
	initialPosition?: number;
}

/** A row for a quantity with a unit: a slider for percentages, a stepper for all other units. */
export const UnitControl = memo(function UnitControl({
	min,
	max,
	unit,
	units = CSS_UNITS,
	onUnitChange,
	currentInput,
	initialPosition,
	step: ownStep,
	...props
}: UnitControlProps) {
	const picker = useRef<PickerHandle>(null);
	const rows = units || [];
	const openUnitPicker = rows.length > 1 ? () => picker.current?.presentPicker() : undefined;
	const step = ownStep || (rows.find(({ value }) => value === unit)?.step ?? 1);

	const shared = {
		step,
		decimalNum: String(step).split('.')[1]?.length ?? 0,
		defaultValue: getDefaultPosition({ value: props.value, currentInput, initialPosition }),
		openUnitPicker,
		unitLabel: getAccessibleLabelForUnit(unit),
		...props,
	};
	const menu = units && (
		<View>
			<UnitName unit={unit} onPress={openUnitPicker} />
			{openUnitPicker && (
				<Picker
					ref={picker}
					options={rows}
					onChange={(value) => onUnitChange?.(value)}
					hideCancelButton
					leftAlign
				/>
			)}
		</View>
	);
	return unit === '%' ? (
		<RangeCell minimumValue={min} maximumValue={max} {...shared}>
			{menu}
		</RangeCell>
	) : (
		<StepperCell min={min} max={max} shouldDisplayTextInput {...shared}>
			{menu}
		</StepperCell>
	);
});

/** The current unit. It is a button if other units are available. */
function UnitName({ unit = '', onPress }: { unit?: string; onPress?: () => void }) {
	const styles = useStyles();
	const text = <Text style={styles.text}>{unit}</Text>;
	if (!onPress) {
		return <View style={styles.unit}>{text}</View>;
	}
	return (
		<Pressable
			accessibilityRole="button"
			/* translators: accessibility text. %s: a unit, such as "px". */
			accessibilityLabel={sprintf(__('Current unit is %s'), unit)}
			accessibilityHint={
				Platform.OS === 'ios'
					? __('Double tap to open Action Sheet with available options')
					: __('Double tap to open Bottom Sheet with available options')
			}
			style={styles.unit}
			onPress={onPress}
		>
			{text}
		</Pressable>
	);
}

const useStyles = createStyles((colors) => ({
	unit: {
		minWidth: TOUCH_TARGET,
		minHeight: TOUCH_TARGET,
		// The negative margin keeps the frame around the unit as high as the one around a number.
		marginVertical: -spacing.small,
		paddingHorizontal: spacing.small,
		alignItems: 'center',
		justifyContent: 'center',
	},
	text: { fontSize: fontSize.heading, color: colors.accent },
}));
