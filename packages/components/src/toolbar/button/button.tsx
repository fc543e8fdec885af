import { useEvent, usePreferredColorScheme } from '@veltrane/compose';
import type { ColorScheme } from '@veltrane/compose';
import { hearPress } from '@veltrane/host/marquet';
import {
	Children,
	cloneElement,
	createContext,
	createElement,
	isValidElement,
	memo,
	useContext,
	useRef,
} from 'react';
import type { ComponentType, ReactElement, ReactNode, Ref } from 'react';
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
	/** The name of the button for screen readers, and the text of its tooltip. */
	label?: string;
	/** The current choice in the button's menu, which screen readers say after the name. */
	value?: string;
	hint?: string;
	onClick?: (event: GestureResponderEvent) => void;
	onLongPress?: () => void;
	/** The name of the long press for screen readers, which have their own gesture for it. */
	longPressLabel?: string;
	disabled?: boolean;
	'aria-disabled'?: boolean;
	/** Whether the thing that the button switches is on. */
	isPressed?: boolean;
	/** Whether the button is square, which is the default. */
	fixedRatio?: boolean;
	/** A short text after the content, placed slightly lower. */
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

/** The properties that a button passes to the elements inside it. */
interface ChildProps {
	colorScheme?: ColorScheme;
	isPressed?: boolean;
}

const Named = createContext<ComponentType<{ text: string; children: ReactElement }> | undefined>(
	undefined,
);

/** Sets what shows the name of a button while the mouse is over it. On a phone, nothing does. */
export const ButtonNameProvider = Named.Provider;

/** A button with an icon, a text or both. */
export function Button(props: ButtonProps) {
	return <ButtonView {...useSameHandlers(props)} />;
}

/**
 * Replaces the handlers by functions that never change, so that the properties change only with the look of
 * the button. A toolbar's buttons get new handlers for each block, and needn't render again for that.
 */
export function useSameHandlers({ onClick, onLongPress, ...look }: ButtonProps): ButtonProps {
	const click = useEvent((event: GestureResponderEvent) => onClick?.(event));
	const pressLong = useEvent(() => onLongPress?.());
	return { ...look, onClick: click, onLongPress: onLongPress && pressLong };
}

interface ContentProps extends Pick<
	ButtonProps,
	| 'children'
	| 'icon'
	| 'iconSize'
	| 'isPressed'
	| 'fixedRatio'
	| 'data-subscript'
	| 'isActiveStyle'
	| 'onLongPress'
> {
	isDisabled: boolean;
}

/**
 * The visible part of a button. It has its own memo, because the name of a button may contain the position of
 * a block and so change more often than its look.
 */
const Content = memo(function Content({
	children,
	icon,
	iconSize,
	isPressed,
	isDisabled,
	fixedRatio,
	'data-subscript': subscript,
	isActiveStyle,
	onLongPress,
}: ContentProps) {
	const styles = useStyles();
	const colorScheme = usePreferredColorScheme();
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
			{/* `Icon` is called as a function, which saves a component for each of the dozen buttons in a
			   toolbar. */}
			{Icon({ icon, size: iconSize, isPressed })}
			{Children.map(children, (child) => {
				if (isValidElement<ChildProps>(child)) {
					return cloneElement(child, { colorScheme, isPressed });
				}
				// On a phone, a string must be inside a `Text`.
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
	return onLongPress ? <LongPress onLongPress={onLongPress}>{content}</LongPress> : content;
});

/** A button that doesn't render again while its properties stay the same. Handlers must therefore be stable. */
export const ButtonView = memo(function ButtonView({
	children,
	icon,
	iconSize,
	label,
	value,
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
	const isDisabled = Boolean(disabled || ariaDisabled);
	const nameOnHover = useContext(Named);
	const wasLongPress = useRef(false);
	const pressLong = useEvent(() => {
		wasLongPress.current = true;
		onLongPress?.();
	});

	const button = (
		<Pressable
			ref={ref}
			role="button"
			aria-label={label}
			aria-valuetext={value}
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
			onPress={hearPress((event) => {
				// Lifting the finger after a long press must not count as a press.
				if (!wasLongPress.current) {
					onClick?.(event);
				}
			})}
			testID={testID}
			hitSlop={hitSlop}
			style={({ pressed }) => [styles.container, pressed && styles.touched, customContainerStyles]}
		>
			<Content
				{...{ icon, iconSize, isPressed, isDisabled, fixedRatio, isActiveStyle }}
				data-subscript={subscript}
				onLongPress={onLongPress && !isDisabled ? pressLong : undefined}
			>
				{children}
			</Content>
		</Pressable>
	);

	if (nameOnHover && label) {
		return createElement(nameOnHover, { text: label, children: button });
	}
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
