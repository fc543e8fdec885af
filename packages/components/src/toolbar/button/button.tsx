import { useEvent, usePreferredColorScheme } from '@veltrane/compose';
import type { ColorScheme } from '@veltrane/compose';
import { Children, cloneElement, isValidElement, memo, useRef } from 'react';
import type { ReactNode, Ref } from 'react';
import { Platform, Pressable, Text, View } from 'react-native';
import type {
	ColorValue,
	GestureResponderEvent,
	PressableProps,
	StyleProp,
	ViewStyle,
} from 'react-native';

import { Icon } from '../../basics/icon';
import type { IconSource } from '../../basics/icon';
import { createStyles, fontSize, TOUCH_TARGET } from '../../style';
import { Tooltip } from '../tooltip';
import type { TooltipPosition } from '../tooltip';
import { LongPress } from './long-press';

export interface ButtonProps {
	children?: ReactNode;
	icon?: IconSource;
	iconSize?: number;
	/** What a screen reader calls the button, and the text of its tooltip. */
	label?: string;
	hint?: string;
	onClick?: (event: GestureResponderEvent) => void;
	onLongPress?: () => void;
	/** What a long press does, for screen readers: they have a gesture of their own for it. */
	longPressLabel?: string;
	disabled?: boolean;
	'aria-disabled'?: boolean;
	/** The button stands for something that is switched on. */
	isPressed?: boolean;
	/** Square unless this is false. */
	fixedRatio?: boolean;
	/** A short text after the content, set lower. */
	'data-subscript'?: string;
	showTooltip?: boolean;
	shortcut?: string;
	tooltipPosition?: TooltipPosition;
	isActiveStyle?: { borderRadius?: number; backgroundColor?: ColorValue };
	customContainerStyles?: StyleProp<ViewStyle>;
	testID?: string;
	hitSlop?: PressableProps['hitSlop'];
	ref?: Ref<View>;
}

/** What a button tells the elements inside it. */
interface ContentProps {
	colorScheme?: ColorScheme;
	isPressed?: boolean;
}

/** A button with an icon, a text or both. */
export function Button({ onClick, onLongPress, ...look }: ButtonProps) {
	const click = useEvent((event: GestureResponderEvent) => onClick?.(event));
	const pressLong = useEvent(() => onLongPress?.());
	return <ButtonView {...look} onClick={click} onLongPress={onLongPress && pressLong} />;
}

/** Drawn again only when it looks otherwise: a toolbar's buttons do something else for each block. */
const ButtonView = memo(function ButtonView({
	children,
	icon,
	iconSize,
	label,
	hint,
	onClick,
	onLongPress,
	longPressLabel,
	disabled,
	'aria-disabled': ariaDisabled,
	isPressed = false,
	fixedRatio = true,
	'data-subscript': subscript,
	showTooltip,
	tooltipPosition,
	isActiveStyle,
	customContainerStyles,
	testID,
	hitSlop,
	ref,
}: ButtonProps) {
	const styles = useStyles();
	const colorScheme = usePreferredColorScheme();
	const isDisabled = Boolean(disabled || ariaDisabled);
	const wasLongPress = useRef(false);

	const content = (
		<View
			style={[
				styles.content,
				fixedRatio && styles.square,
				isDisabled && styles.disabled,
				isPressed && [styles.pressed, { borderRadius: isActiveStyle?.borderRadius ?? 6 }],
				isActiveStyle?.backgroundColor && { backgroundColor: isActiveStyle.backgroundColor },
			]}
		>
			<Icon icon={icon} size={iconSize} isPressed={isPressed} />
			{Children.map(children, (child) => {
				if (isValidElement<ContentProps>(child)) {
					return cloneElement(child, { colorScheme, isPressed });
				}
				// A phone draws no bare text.
				return typeof child === 'string' ? <Text style={styles.text}>{child}</Text> : child;
			})}
			{subscript && (
				<Text
					style={[
						styles.subscript,
						Platform.OS === 'android' && styles.subscriptOnAndroid,
						isPressed && styles.pressedSubscript,
					]}
				>
					{subscript}
				</Text>
			)}
		</View>
	);

	const button = (
		<Pressable
			ref={ref}
			role="button"
			aria-label={label}
			aria-selected={isPressed}
			aria-disabled={isDisabled}
			accessibilityHint={hint}
			{...(onLongPress &&
				longPressLabel && {
					accessibilityActions: [{ name: 'longpress', label: longPressLabel }],
					onAccessibilityAction: onLongPress,
				})}
			disabled={isDisabled}
			onPressIn={() => {
				wasLongPress.current = false;
			}}
			onPress={(event) => {
				// Lifting the finger after a long press is no press of its own.
				if (!wasLongPress.current) {
					onClick?.(event);
				}
			}}
			testID={testID}
			hitSlop={hitSlop}
			style={({ pressed }) => [styles.container, pressed && styles.touched, customContainerStyles]}
		>
			{onLongPress && !isDisabled ? (
				<LongPress
					onLongPress={() => {
						wasLongPress.current = true;
						onLongPress();
					}}
				>
					{content}
				</LongPress>
			) : (
				content
			)}
		</Pressable>
	);

	return showTooltip && label && !isDisabled ? (
		<Tooltip text={label} position={tooltipPosition} visible>
			{button}
		</Tooltip>
	) : (
		button
	);
});

const useStyles = createStyles((colors) => ({
	container: {
		flexGrow: 1,
		minWidth: TOUCH_TARGET,
		minHeight: TOUCH_TARGET,
		alignItems: 'center',
		justifyContent: 'center',
	},
	touched: { opacity: 0.7 },
	content: {
		flexDirection: 'row',
		alignItems: 'center',
		justifyContent: 'center',
		minWidth: 36,
		minHeight: 36,
	},
	square: { aspectRatio: 1 },
	disabled: { opacity: 0.3 },
	pressed: { backgroundColor: colors.pressed },
	text: { fontSize: fontSize.body, color: colors.accent },
	subscript: {
		alignSelf: 'flex-end',
		marginLeft: -3,
		fontSize: 13,
		fontWeight: 'bold',
		color: colors.icon,
	},
	subscriptOnAndroid: { marginBottom: -0.5 },
	pressedSubscript: { color: colors.text },
}));
