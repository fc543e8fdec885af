import { useEffect, useRef } from 'react';
import type { ReactNode } from 'react';
import { I18nManager, Text, TextInput, useWindowDimensions, View } from 'react-native';
import type { KeyboardTypeOptions, StyleProp, TextInputProps, TextStyle } from 'react-native';

import { getLabelText } from '../../basics/label-text';
import { fontSize } from '../../style';
import { useControlLabel } from '../use-control-label';
import { useCellStyles } from './styles';

/** Whatever isn't named here goes to the field in which the value is edited. */
export interface ValueProps extends Omit<TextInputProps, 'style' | 'textAlign' | 'value'> {
	label?: ReactNode;
	/** Shown at the end of the row; absent in a row that has none. */
	value?: string | number | boolean | null;
	valuePlaceholder?: string;
	/** How many lines the value may take before it is shortened; large letters get more. */
	valueLines?: number;
	valueStyle?: StyleProp<TextStyle>;
	/** Makes the value editable in its place. */
	onChangeValue?: (text: string) => void;
	onSubmit?: TextInputProps['onSubmitEditing'];
	type?: string;
	step?: number;
	disabled?: boolean;
}

/** What a row knows of itself. */
export interface RowState {
	editable: boolean;
	isEditing: boolean;
	setIsEditing: (isEditing: boolean) => void;
	/** Whether a tap on it does anything. */
	isInteractive: boolean;
}

/** About that of a usual letter in the text of a row. */
const LETTER_WIDTH = fontSize.body / 2;
/** So much of a value tells what it is: with less room beside its label, it goes under that. */
const TELLING_LETTERS = 16;

/** The keyboard for a number; one with decimals when its steps have them. */
function getKeyboardType(type?: string, step?: number): KeyboardTypeOptions {
	if (type !== 'number') {
		return 'default';
	}
	return step && Math.abs(step) < 1 ? 'decimal-pad' : 'number-pad';
}

/** The value of a row: a text, or a field while it can be typed over. */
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

	// An empty value is a field already, for its placeholder; rows that show none are spared it.
	const hasField =
		isEditing || (isInteractive && value === '' && (editable || valuePlaceholder !== ''));
	// A field tells no width, and must not change its place with what is typed.
	const letters =
		hasField || editable
			? valuePlaceholder.length
			: Math.min(String(value).length, TELLING_LETTERS);
	const lines = valueLines * Math.max(1, Math.ceil(fontScale));

	return (
		<View
			// The row says its value. On Android a field in it would be heard as well.
			importantForAccessibility={isEditing ? 'auto' : 'no-hide-descendants'}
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
					// Until then a tap is the row's, which begins the editing.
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
				/>
			) : (
				<Text
					numberOfLines={lines}
					ellipsizeMode={lines === 1 ? 'middle' : 'tail'}
					style={[styles.value, disabled && styles.disabled, valueStyle]}
				>
					{value}
				</Text>
			)}
		</View>
	);
}
