import { useScreenReaderState } from '@veltrane/compose';
import { __ } from '@veltrane/i18n';
import { Children, useState } from 'react';
import type { ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';
import type { StyleProp, ViewStyle } from 'react-native';

import { getIndent, LabelAndValue } from './label-and-value';
import type { LabelAndValueProps } from './label-and-value';
import { LockIcon } from './lock-icon';
import { getSpokenLabel } from './spoken-label';
import { useCellStyles } from './styles';

export interface CellProps extends LabelAndValueProps {
	cellContainerStyle?: StyleProp<ViewStyle>;
	style?: StyleProp<ViewStyle>;
	onPress?: () => void;
	onLongPress?: () => void;
	/** The default is "leftMargin" for a row with an icon and a value, and "fullWidth" for other rows. */
	separatorType?: 'leftMargin' | 'fullWidth' | 'topFullWidth' | 'none';
	disabledStyle?: StyleProp<ViewStyle>;
	showLockIcon?: boolean;
	activeOpacity?: number;
	help?: ReactNode;
	/** Content at the end of the row. */
	children?: ReactNode;
}

/** The row that all settings screens are made of. */
export function Cell({
	accessible,
	accessibilityLabel,
	accessibilityHint,
	accessibilityRole = 'button',
	accessibilityState,
	cellContainerStyle,
	style,
	onPress,
	onLongPress,
	separatorType,
	disabledStyle,
	showLockIcon = true,
	activeOpacity = 0.6,
	help,
	children,
	...content
}: CellProps) {
	const { icon, label, value, editable = true, disabled = false, isSelected } = content;
	const styles = useCellStyles();
	const isScreenReaderOn = useScreenReaderState();
	const [isEditing, setIsEditing] = useState(Boolean(content.autoFocus));

	/**
	 * Whether screen readers and the Tab key stop at the row as a whole. Otherwise they stop at the controls
	 * inside it.
	 */
	const isStop = accessible ?? !isEditing;
	const isEditable = editable && Boolean(content.onChangeValue);
	const isInteractive = isEditable || Boolean(onPress || onLongPress);
	const isIndented = separatorType ? separatorType === 'leftMargin' : value != null && icon;
	const separator = separatorType !== 'none' && (
		<View style={[styles.separator, isIndented && { marginStart: getIndent() }]} />
	);

	return (
		<Pressable
			accessible={isStop}
			focusable={isStop}
			accessibilityLabel={
				accessible === false
					? undefined
					: (accessibilityLabel ?? getSpokenLabel({ label, value, help, editable }))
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
				<LabelAndValue
					{...content}
					{...{ isEditing, setIsEditing, isInteractive }}
					editable={isEditable}
				/>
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
