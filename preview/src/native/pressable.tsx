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
 * A phone calls "selected" what a page calls "pressed" of a button and "checked" of a radio button. A page's
 * buttons have no values.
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
 * On a phone only the view itself is disabled, not what stands within it. One that a screen reader
 * doesn't see says nothing about either.
 */
export function Pressable(given: PressableProps) {
	const props = withPageState(given);
	const { accessible, disabled, style, children, accessibilityRole: _, ...others } = props;
	if (accessible !== false || !disabled) {
		// A phone doesn't wait whether a touch lasts before it says that one has begun.
		return <WebPressable {...{ delayPressIn: 0 }} {...props} />;
	}
	return (
		<View {...others} style={typeof style === 'function' ? style(untouched) : style}>
			{typeof children === 'function' ? children(untouched) : children}
		</View>
	);
}

/** The browser's edition looks for its child's reference where React no longer keeps it. */
export function TouchableWithoutFeedback({ children, ...props }: TouchableWithoutFeedbackProps) {
	const child = children as ReactElement<{ ref?: Ref<WebTouchable> }>;
	return (
		<WebTouchable {...props} ref={child.props.ref}>
			{cloneElement(child, { ref: null })}
		</WebTouchable>
	);
}
