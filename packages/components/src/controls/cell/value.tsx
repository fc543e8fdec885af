import { useEffect, useRef } from 'react';
import type { ReactNode } from 'react';
import { I18nManager, Text, TextInput, useWindowDimensions, View } from 'react-native';
import type { KeyboardTypeOptions, StyleProp, TextInputProps, TextStyle } from 'react-native';

import { getLabelText } from '../../basics/label-text';
import { fontSize } from '../../style';
import { useControlLabel } from '../use-control-label';
import { useCellStyles } from './styles';

/** Properties that aren't listed here are passed to the text field in which the value is edited. */
export interface ValueProps extends Omit<TextInputProps, 'style' | 'textAlign' | 'value'> {
	label?: ReactNode;
	/** The value at the end of the row; null or undefined if the row has none. */
	value?: string | number | boolean | null;
	valuePlaceholder?: string;
	/** After how many lines the value is truncated. Large font sizes allow more lines. */
	valueLines?: number;
	valueStyle?: StyleProp<TextStyle>;
	/** Called with the edited text. Without this function, the value can't be edited. */
	onChangeValue?: (text: string) => void;
	onSubmit?: TextInputProps['onSubmitEditing'];
	type?: string;
	step?: number;
	disabled?: boolean;
}

/** The state that a row shares with its value. */
export interface RowState {
	editable: boolean;
	isEditing: boolean;
	setIsEditing: (isEditing: boolean) => void;
	/** Whether a tap on the row does anything. */
	isInteractive: boolean;
}

/** The approximate width of a letter in the text of a row. */
const LETTER_WIDTH = fontSize.body / 2;
/** How many letters a line of its own holds. A value that fits there is never cut short beside its label. */
const LINE_LETTERS = 32;
/** How many letters of a longer value must fit beside the label. With less room, it moves below the label. */
const TELLING_LETTERS = 16;

/** Returns the keyboard for a value. The number keyboard has a decimal point if the step has decimals. */
function getKeyboardType(type?: string, step?: number): KeyboardTypeOptions {
	if (type !== 'number') {
		return 'default';
	}
	return step && Math.abs(step) < 1 ? 'decimal-pad' : 'number-pad';
}

/** The value of a row: a text, or a text field while it is edited. */
export function Value({
	label,
	value,
	valuePlaceholder = '',
	valueLines = 1,
	valueStyle,
	onChangeValue,
	onSubmit,
	type,
	step,
	disabled,
	editable,
	isEditing,
	setIsEditing,
	isInteractive,
	...fieldProps
}: ValueProps & RowState) {
	const styles = useCellStyles();
	const { fontScale } = useWindowDimensions();
	const controlLabel = useControlLabel(getLabelText(label));
	const field = useRef<TextInput>(null);

	useEffect(() => {
		if (isEditing) {
			field.current?.focus();
		}
	}, [isEditing]);

	// An empty value is shown as a field before it is edited too, because only a field shows the placeholder.
	// A row that can't be edited and has no placeholder needs no field.
	const hasField =
		isEditing || (isInteractive && value === '' && (editable || valuePlaceholder !== ''));
	// A field gets the width of its placeholder, so that it doesn't move while the user types.
	const { length } = hasField || editable ? valuePlaceholder : String(value);
	const letters = hasField || editable || length <= LINE_LETTERS ? length : TELLING_LETTERS;
	const lines = valueLines * Math.max(1, Math.ceil(fontScale));

	return (
		<View
			// The row's own label contains the value. On Android, a screen reader would read the field inside
			// the row as well.
			importantForAccessibility={isEditing ? 'auto' : 'no-hide-descendants'}
			// Otherwise, React Native would take an empty field off the screen when that changes, and the field
			// would lose the keyboard as soon as it is tapped.
			collapsable={false}
			style={[
				styles.valueArea,
				Boolean(label) && { flexBasis: letters * LETTER_WIDTH * fontScale },
			]}
		>
			{hasField ? (
				<TextInput
					ref={field}
					accessibilityLabel={controlLabel}
					value={String(value)}
					placeholder={valuePlaceholder}
					placeholderTextColor={styles.placeholder.color}
					numberOfLines={1}
					keyboardType={getKeyboardType(type, step)}
					editable={editable && !disabled}
					// Before the field is edited, taps must reach the row, which then starts the editing.
					pointerEvents={isEditing ? 'auto' : 'none'}
					style={[
						styles.value,
						styles.field,
						{ textAlign: I18nManager.isRTL ? 'left' : 'right' },
						disabled && styles.disabled,
						valueStyle,
					]}
					onChangeText={onChangeValue}
					onFocus={() => setIsEditing(true)}
					onBlur={() => setIsEditing(false)}
					onSubmitEditing={onSubmit}
					{...fieldProps}
					// On Android, a field that isn't on the screen yet gets no keyboard by `focus`.
					autoFocus={isEditing}
				/>
			) : (
				<Text
					numberOfLines={lines}
					ellipsizeMode={lines === 1 ? 'middle' : 'tail'}
					style={[styles.value, styles.valueText, disabled && styles.disabled, valueStyle]}
				>
					{value}
				</Text>
			)}
		</View>
	);
}
