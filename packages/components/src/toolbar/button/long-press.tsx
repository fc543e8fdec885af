import type { ReactElement } from 'react';
import { GestureDetector, useLongPressGesture } from 'react-native-gesture-handler';

interface LongPressProps {
	children: ReactElement;
	onLongPress: () => void;
}

/** Recognises a finger that rests on the view, even one that wanders while it does. */
export function LongPress({ children, onLongPress }: LongPressProps) {
	const gesture = useLongPressGesture({
		minDuration: 500,
		maxDistance: 150,
		disableReanimated: true,
		onActivate: onLongPress,
	});
	return <GestureDetector gesture={gesture}>{children}</GestureDetector>;
}
