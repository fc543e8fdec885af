import type { ReactElement } from 'react';
import { GestureDetector, useLongPressGesture } from 'react-native-gesture-handler';

interface LongPressProps {
	children: ReactElement;
	onLongPress: () => void;
}

/** Recognises a long press on the view, even if the finger moves during the press. */
export function LongPress({ children, onLongPress }: LongPressProps) {
	const gesture = useLongPressGesture({
		minDuration: 500,
		maxDistance: 150,
		disableReanimated: true,
		onActivate: onLongPress,
	});
	return <GestureDetector gesture={gesture}>{children}</GestureDetector>;
}
