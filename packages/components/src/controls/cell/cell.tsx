import { useScreenReaderState } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { check } from '@veltrane/icons';
import { Children, useState } from 'react';
import type { ReactNode } from 'react';
import { Platform, Pressable, Text, useWindowDimensions, View } from 'react-native';
import type {
	AccessibilityRole,
	AccessibilityState,
	StyleProp,
	TextInputProps,
	TextStyle,
	ViewStyle,
} from 'react-native';

import { Icon } from '../../basics/icon';
import type { IconProps, IconSource } from '../../basics/icon';
import { getLabelText } from '../../basics/label-text';
import { fontSize } from '../../style';
import { useControlLabel } from '../use-control-label';
import { LockIcon } from './lock-icon';
import { getSpokenLabel } from './spoken-label';
import { useCellStyles } from './styles';
import { getKeyboardType, ValueField } from './value-field';

type FieldProps = Omit<
	TextInputProps,
	'children' | 'id' | 'onPress' | 'style' | 'textAlign' | 'value'
>;

/** Whatever isn't named here goes to the field in which the value is edited. */
export interface CellProps extends FieldProps {
	id?: string;
	label?: ReactNode;
	/** A smaller second line under the label. */
	subLabel?: string;
	/** Shown at the end of the row; absent in a row that has none. */
	value?: string | number | boolean | null;
	valuePlaceholder?: string;
	/** How many lines the value may take before it is shortened; large letters get more. */
	valueLines?: number;
	/** Makes the value editable in its place. */
	onChangeValue?: (text: string) => void;
	onSubmit?: TextInputProps['onSubmitEditing'];
	type?: string;
	step?: number;
	icon?: IconSource;
	iconStyle?: IconProps['style'];
	/** Puts the label of a row that holds nothing else at its start instead of its middle. */
	leftAlign?: boolean;
	labelStyle?: StyleProp<TextStyle>;
	valueStyle?: StyleProp<TextStyle>;
	cellContainerStyle?: StyleProp<ViewStyle>;
	cellRowContainerStyle?: StyleProp<ViewStyle>;
	style?: StyleProp<ViewStyle>;
	onPress?: () => void;
	onLongPress?: () => void;
	isSelected?: boolean;
	/** Without one: from the label on in a row with an icon and a value, else the full width. */
	separatorType?: 'leftMargin' | 'fullWidth' | 'topFullWidth' | 'none';
	disabled?: boolean;
	disabledStyle?: StyleProp<ViewStyle>;
	showLockIcon?: boolean;
	activeOpacity?: number;
	/** A button with a text after the label. */
	customActionButton?: { title: string; handler: () => void };
	help?: ReactNode;
	accessibilityRole?: AccessibilityRole;
	accessibilityState?: AccessibilityState;
	/** At the end of the row. */
	children?: ReactNode;
}

/** About that of a usual letter in the text of a row. */
const LETTER_WIDTH = fontSize.body / 2;
/** So much of a value tells what it is: with less room beside its label, it goes under that. */
const TELLING_LETTERS = 16;
const ICON_SIZE = 24;
const ICON_GAP = { ios: 12, android: 32 };

/** The row of which every settings screen is made. */
export function Cell({
	label,
	subLabel,
	value,
	valuePlaceholder = '',
	valueLines = 1,
	onChangeValue,
	onSubmit,
	editable = true,
	type,
	step,
	icon,
	iconStyle,
	leftAlign = false,
	labelStyle,
	valueStyle,
	cellContainerStyle,
	cellRowContainerStyle,
	style,
	onPress,
	onLongPress,
	isSelected = false,
	separatorType,
	disabled = false,
	disabledStyle,
	showLockIcon = true,
	activeOpacity = 0.6,
	customActionButton,
	help,
	accessible,
	accessibilityLabel,
	accessibilityHint,
	accessibilityRole = 'button',
	accessibilityState,
	children,
	...fieldProps
}: CellProps) {
	const styles = useCellStyles();
	const { fontScale } = useWindowDimensions();
	const isScreenReaderOn = useScreenReaderState();
	const controlLabel = useControlLabel(getLabelText(label));
	const [isEditing, setIsEditing] = useState(Boolean(fieldProps.autoFocus));

	/** Else a screen reader and the Tab key come to what is in the row. */
	const isStop = accessible ?? !isEditing;
	const hasValue = value != null;
	// Only what can be filled in is said to be empty: a choice isn't.
	const spokenValue = editable ? value : value || undefined;
	const isEditable = editable && Boolean(onChangeValue);
	const isInteractive = isEditable || Boolean(onPress || onLongPress);
	// An empty value is a field already, for its placeholder; rows that show none are spared it.
	const hasField =
		isEditing || (isInteractive && value === '' && (isEditable || valuePlaceholder !== ''));
	// A field tells no width, and must not change its place with what is typed.
	const valueLetters =
		hasField || isEditable
			? valuePlaceholder.length
			: Math.min(String(value).length, TELLING_LETTERS);
	const lines = valueLines * Math.max(1, Math.ceil(fontScale));
	const iconGap = ICON_GAP[Platform.OS === 'ios' ? 'ios' : 'android'];

	const separator = separatorType !== 'none' && (
		<View
			style={[
				styles.separator,
				(separatorType === 'leftMargin' || (!separatorType && hasValue && icon)) && {
					marginStart: ICON_SIZE + iconGap,
				},
			]}
		/>
	);

	return (
		<Pressable
			accessible={isStop}
			focusable={isStop}
			accessibilityLabel={
				accessible === false
					? undefined
					: (accessibilityLabel ?? getSpokenLabel({ label, value: spokenValue, help }))
			}
			accessibilityRole={accessibilityRole}
			aria-checked={accessibilityState?.checked}
			aria-expanded={accessibilityState?.expanded}
			aria-selected={accessibilityState?.selected ?? (isSelected || undefined)}
			accessibilityHint={isEditable ? __('Double tap to edit this value') : accessibilityHint}
			disabled={disabled || !isInteractive}
			onPress={() => (isEditable ? setIsEditing(true) : onPress?.())}
			onLongPress={onLongPress}
			style={({ pressed }) => [style, pressed && { opacity: activeOpacity }]}
		>
			{separatorType === 'topFullWidth' && separator}
			<View
				pointerEvents={isScreenReaderOn && accessible ? 'none' : 'auto'}
				style={[styles.row, cellContainerStyle]}
			>
				<View
					style={[
						styles.texts,
						(Boolean(label) || hasValue) && styles.filling,
						hasValue && styles.wrapping,
					]}
				>
					<View
						style={[
							styles.group,
							!hasValue && Boolean(label) && styles.leading,
							{ columnGap: iconGap },
							cellRowContainerStyle,
						]}
					>
						{icon && <Icon icon={icon} size={ICON_SIZE} style={[styles.icon, iconStyle]} />}
						{label && (
							<View style={styles.labels}>
								<Text
									style={[
										styles.label,
										!hasValue && !icon && !customActionButton && !leftAlign && styles.centered,
										labelStyle,
									]}
								>
									{label}
								</Text>
								{subLabel && <Text style={styles.subLabel}>{subLabel}</Text>}
							</View>
						)}
						{customActionButton && (
							<Pressable role="button" onPress={customActionButton.handler}>
								<Text style={styles.action}>{customActionButton.title}</Text>
							</Pressable>
						)}
					</View>
					{isSelected && (
						<Icon icon={check} style={styles.selected} testID="bottom-sheet-cell-selected-icon" />
					)}
					{hasValue && (
						<View
							// The row says its value. On Android a field in it would be heard as well.
							importantForAccessibility={isEditing ? 'auto' : 'no-hide-descendants'}
							style={[
								styles.valueArea,
								Boolean(label) && { flexBasis: valueLetters * LETTER_WIDTH * fontScale },
							]}
						>
							{hasField ? (
								<ValueField
									isEditing={isEditing}
									isDisabled={disabled}
									accessibilityLabel={controlLabel}
									value={String(value)}
									placeholder={valuePlaceholder}
									keyboardType={getKeyboardType(type, step)}
									editable={isEditable && !disabled}
									style={valueStyle}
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
					)}
				</View>
				{Children.toArray(children).length > 0 && (
					<View
						pointerEvents={disabled ? 'none' : 'auto'}
						style={[
							styles.group,
							styles.trailing,
							disabled && (disabledStyle === undefined ? styles.disabled : disabledStyle),
						]}
					>
						{children}
					</View>
				)}
				{disabled && showLockIcon && (
					<View style={[styles.trailing, styles.disabled]}>
						<LockIcon />
					</View>
				)}
			</View>
			{help && <Text style={styles.help}>{help}</Text>}
			{separatorType !== 'topFullWidth' && separator}
		</Pressable>
	);
}
