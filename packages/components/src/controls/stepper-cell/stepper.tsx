import { __ } from '@veltrane/i18n';
import { chevronDown, chevronUp } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';
import type { PressableProps } from 'react-native';

import { Icon } from '../../basics/icon';
import type { IconSource } from '../../basics/icon';
import { createStyles, fontSize, spacing, TOUCH_TARGET } from '../../style';

export interface StepperProps {
	value: number;
	isMinValue: boolean;
	isMaxValue: boolean;
	onPressInDecrement: () => void;
	onPressInIncrement: () => void;
	onPressOut: () => void;
	/** Whether the children show the value. Otherwise the stepper shows it. */
	shouldDisplayTextInput?: boolean;
	children?: ReactNode;
}

/** Two buttons, which are tapped or held, with the value and the children between them. */
export function Stepper({
	value,
	isMinValue,
	isMaxValue,
	onPressInDecrement,
	onPressInIncrement,
	onPressOut,
	shouldDisplayTextInput = false,
	children,
}: StepperProps) {
	const styles = useStyles();
	return (
		<View style={styles.row}>
			<StepButton
				testID="Decrement"
				aria-label={__('Decrease')}
				icon={chevronDown}
				disabled={isMinValue}
				onStart={onPressInDecrement}
				onStop={onPressOut}
			/>
			{!shouldDisplayTextInput && <Text style={styles.value}>{value}</Text>}
			{children}
			<StepButton
				testID="Increment"
				aria-label={__('Increase')}
				icon={chevronUp}
				disabled={isMaxValue}
				onStart={onPressInIncrement}
				onStop={onPressOut}
			/>
		</View>
	);
}

interface StepButtonProps extends PressableProps {
	icon: IconSource;
	onStart: () => void;
	onStop: () => void;
}

function StepButton({ icon, disabled, onStart, onStop, ...props }: StepButtonProps) {
	const styles = useStyles();
	return (
		<Pressable
			accessibilityRole="button"
			disabled={disabled}
			// A finger that scrolls the sheet must not change the number. So a touch counts when it is held, or
			// when it ends as a tap.
			delayLongPress={SCROLL_START}
			onLongPress={onStart}
			onPress={() => {
				onStart();
				onStop();
			}}
			onPressOut={onStop}
			style={[styles.button, disabled && styles.disabled]}
			{...props}
		>
			<Icon icon={icon} size={24} style={styles.icon} />
		</Pressable>
	);
}

const BUTTON_SIZE = 32;

/** How long a finger takes at most to begin to scroll, in milliseconds. */
const SCROLL_START = 130;

const useStyles = createStyles((colors) => ({
	row: {
		flexDirection: 'row',
		alignItems: 'center',
		justifyContent: 'flex-end',
		minHeight: 48,
		// With large letters, the frame of the number would otherwise reach the line below the row.
		paddingVertical: spacing.tiny,
	},
	// The button responds to touches in a larger area than it occupies in the layout.
	button: {
		width: TOUCH_TARGET,
		height: TOUCH_TARGET,
		margin: (BUTTON_SIZE - TOUCH_TARGET) / 2,
		alignItems: 'center',
		justifyContent: 'center',
	},
	disabled: { opacity: 0.4 },
	icon: { color: colors.text },
	value: { fontSize: fontSize.heading, color: colors.text },
}));
