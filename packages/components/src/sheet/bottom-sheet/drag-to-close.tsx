import type { ReactNode } from 'react';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import { useSharedValue, withDelay, withTiming } from 'react-native-reanimated';
import type { SharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { motion } from '../../style';

interface DragToCloseProps {
	isEnabled: boolean;
	/** How far the sheet has been dragged down. */
	dragged: SharedValue<number>;
	onClose: () => void;
	/** With this property and `userSelect`, the area still scrolls and lets text be selected in a browser. */
	touchAction?: 'auto';
	userSelect?: 'auto';
	children: ReactNode;
}

/** A drag closes the sheet if it is longer than `FAR`, or faster than `FAST` in points per second. */
const FAR = 100;
const FAST = 500;

/**
 * How far a finger has to move before its direction counts, in points. Taps, held buttons and swipes through
 * a row of colours move a few points down, too. Without a drag, a phone's own lists begin to scroll at 10.
 */
const SLOP = 8;

/**
 * An area in which a finger can drag the sheet down. When the finger is lifted, the sheet closes or returns
 * to its position.
 */
export function DragToClose({ isEnabled, dragged, onClose, ...props }: DragToCloseProps) {
	const start = useSharedValue(0);
	const drag = usePanGesture({
		enabled: isEnabled,
		activeOffsetY: SLOP,
		failOffsetX: [-SLOP, SLOP],
		onActivate({ translationY }) {
			start.value = translationY;
		},
		onUpdate({ translationY }) {
			dragged.value = Math.max(0, translationY - start.value);
		},
		onDeactivate({ velocityY, canceled }) {
			const isSwipe = !canceled && velocityY > -FAST && (dragged.value > FAR || velocityY > FAST);
			if (isSwipe) {
				scheduleOnRN(onClose);
			}
			// The caller may keep the sheet open, so the sheet returns to its position. The delay leaves the
			// caller time to close it.
			dragged.value = withDelay(isSwipe ? 100 : 0, withTiming(0, motion.leave));
		},
	});
	return <GestureDetector gesture={drag} {...props} />;
}
