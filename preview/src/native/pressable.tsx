import { cloneElement, type ReactElement, type Ref } from 'react';
import {
	Pressable as WebPressable,
	TouchableWithoutFeedback as WebTouchable,
	View,
	type PressableProps,
	type TouchableWithoutFeedbackProps,
} from 'react-native-web';

const untouched = { hovered: false, pressed: false };

/**
 * Converts the accessibility state to that of a web page. What is "selected" on a phone is "pressed" for a
 * button and "checked" for a radio button on a page, and buttons on a page have no value.
 */
function withPageState(props: PressableProps): PressableProps {
	const { 'aria-selected': isSelected, ...others } = props;
	switch (props.role ?? props.accessibilityRole) {
		case 'button':
			return {
				...others,
				'aria-valuetext': undefined,
				...(isSelected && { 'aria-pressed': true }),
			};
		case 'radio':
			return { ...others, 'aria-checked': props['aria-checked'] ?? isSelected };
		default:
			return props;
	}
}

/**
 * A view that can be pressed. If it is disabled and screen readers ignore it, it is rendered as a plain view:
 * on a phone, `disabled` doesn't affect the content of such a view and isn't announced.
 */
export function Pressable(given: PressableProps) {
	const props = withPageState(given);
	const { accessible, disabled, style, children, accessibilityRole: _, ...others } = props;
	if (accessible !== false || !disabled) {
		// Without the delay, `onPressIn` is called as soon as a touch begins, as on a phone.
		return <WebPressable {...{ delayPressIn: 0 }} {...props} />;
	}
	return (
		<View {...others} style={typeof style === 'function' ? style(untouched) : style}>
			{typeof children === 'function' ? children(untouched) : children}
		</View>
	);
}

/** Passes the child's ref on to react-native-web, which looks for it where React no longer keeps it. */
export function TouchableWithoutFeedback({ children, ...props }: TouchableWithoutFeedbackProps) {
	const child = children as ReactElement<{ ref?: Ref<WebTouchable> }>;
	return (
		<WebTouchable {...props} ref={child.props.ref}>
			{cloneElement(child, { ref: null })}
		</WebTouchable>
	);
}
