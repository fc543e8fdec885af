import { check } from '@veltrane/icons';
import { Platform, Pressable, Text, View } from 'react-native';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';

import { Icon } from '../../basics/icon';
import type { IconProps, IconSource } from '../../basics/icon';
import { useCellStyles } from './styles';
import { Value } from './value';
import type { RowState, ValueProps } from './value';

export interface LabelAndValueProps extends ValueProps {
	icon?: IconSource;
	iconStyle?: IconProps['style'];
	/** A smaller second line under the label. */
	subLabel?: string;
	labelStyle?: StyleProp<TextStyle>;
	/**
	 * Whether a label without an icon, a value or a button beside it is at the start of the row. By default,
	 * such a label is centred.
	 */
	leftAlign?: boolean;
	/** A button with a text after the label. */
	customActionButton?: { title: string; handler: () => void };
	cellRowContainerStyle?: StyleProp<ViewStyle>;
	isSelected?: boolean;
}

const ICON_SIZE = 24;
const getIconGap = () => (Platform.OS === 'ios' ? 12 : 32);

/** Returns how far from the start of a row its label begins, if there is an icon before the label. */
export const getIndent = () => ICON_SIZE + getIconGap();

/** The label and the value of a row, side by side, or one below the other if they don't fit. */
export function LabelAndValue({
	icon,
	iconStyle,
	label,
	subLabel,
	labelStyle,
	leftAlign,
	customActionButton,
	cellRowContainerStyle,
	isSelected,
	...valueProps
}: LabelAndValueProps & RowState) {
	const styles = useCellStyles();
	const hasValue = valueProps.value != null;
	const isCentered = !hasValue && !icon && !customActionButton && !leftAlign;
	// On phones, a view that grows takes the width of a whole line, and what follows it moves to the next one.
	const isGrowing = isCentered || (!hasValue && Boolean(isSelected || customActionButton));
	return (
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
					isGrowing && styles.growing,
					{ columnGap: getIconGap() },
					cellRowContainerStyle,
				]}
			>
				{icon && <Icon icon={icon} size={ICON_SIZE} style={[styles.icon, iconStyle]} />}
				{label && (
					<View style={[styles.labels, isGrowing && styles.growing]}>
						<Text style={[styles.label, isCentered && styles.centered, labelStyle]}>{label}</Text>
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
			{hasValue && <Value {...valueProps} label={label} />}
		</View>
	);
}
