import { useState } from 'react';
import type { LayoutRectangle } from 'react-native';

/** So much of the content shows however far one scrolls: no room may be as high as the list. */
const LEAST_SHOWN = 180;

/**
 * The room below a list's content: as much as a keyboard has ever taken from the list, or other views have covered.
 * It stays when they go, so that nothing moves under the finger at the content's end.
 */
export function useRoomBelow(covered: number) {
	const [frame, setFrame] = useState({ width: 0, height: 0, tallest: 0 });
	const taken = frame.tallest - frame.height;
	const wanted = Math.max(covered, Math.min(covered + taken, frame.height - LEAST_SHOWN));
	const [room, setRoom] = useState(covered);
	if (wanted > room) {
		setRoom(wanted);
	}
	return {
		room,
		onLayout({ width, height }: LayoutRectangle) {
			const isTurned = width !== frame.width;
			if (isTurned) setRoom(covered);
			setFrame({ width, height, tallest: Math.max(height, isTurned ? 0 : frame.tallest) });
		},
	};
}
