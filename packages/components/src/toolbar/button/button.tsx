import { useEvent, usePreferredColorScheme } from '@veltrane/compose';
import type { ColorScheme } from '@veltrane/compose';
import { hearPress } from '@veltrane/host/marquet';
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
	/** What is chosen behind the button, said after its name. */
	value?: string;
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
interface ChildProps {
	colorScheme?: ColorScheme;
	isPressed?: boolean;
}

/** A button with an icon, a text or both. */
export function Button(props: ButtonProps) {
	return <ButtonView {...useSameHandlers(props)} />;
}

/**
 * The properties with handlers that stay the same, so that they change only with the button's look: a toolbar's
 * buttons do something else for each block, and needn't be drawn for that.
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

/** What shows of a button. Its name may tell of a block's place, and so change more often. */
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
			{/* Called, not drawn as an element: a toolbar has a dozen of them. */}
			{Icon({ icon, size: iconSize, isPressed })}
			{Children.map(children, (child) => {
				if (isValidElement<ChildProps>(child)) {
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
	return onLongPress ? <LongPress onLongPress={onLongPress}>{content}</LongPress> : content;
});

/** A button whose handlers stay the same. */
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
				// Lifting the finger after a long press is no press of its own.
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
