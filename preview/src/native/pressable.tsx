import { Pressable as WebPressable, View, type PressableProps } from 'react-native-web';

const untouched = { hovered: false, pressed: false };

/**
 * On a phone only the view itself is disabled, not what stands within it. One that a screen reader
 * doesn't see says nothing about either.
 */
export function Pressable(props: PressableProps) {
	const { accessible, disabled, style, children, accessibilityRole: _, ...others } = props;
	if (accessible !== false || !disabled) {
		return <WebPressable {...props} />;
	}
	return (
		<View {...others} style={typeof style === 'function' ? style(untouched) : style}>
			{typeof children === 'function' ? children(untouched) : children}
		</View>
	);
}
