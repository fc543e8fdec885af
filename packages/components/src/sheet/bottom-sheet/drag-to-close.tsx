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
	/** What else the finger may do there in a browser. */
	touchAction?: 'auto';
	userSelect?: 'auto';
	children: ReactNode;
}

/** A longer drag closes the sheet, and so does a shorter one at this speed (points a second). */
const FAR = 100;
const FAST = 500;

/** Where a finger drags its sheet down; let go, the sheet closes or goes back to its place. */
export function DragToClose({ isEnabled, dragged, onClose, ...props }: DragToCloseProps) {
	const start = useSharedValue(0);
	const drag = usePanGesture({
		enabled: isEnabled,
		activeOffsetY: 3,
		failOffsetX: [-10, 10],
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
			// An owner may keep the sheet open; the delay leaves it the time to close it.
			dragged.value = withDelay(isSwipe ? 100 : 0, withTiming(0, motion.leave));
		},
	});
	return <GestureDetector gesture={drag} {...props} />;
}
