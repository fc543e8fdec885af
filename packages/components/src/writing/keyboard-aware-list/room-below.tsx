import { useImperativeHandle, useState } from 'react';
import type { Ref } from 'react';
import { View } from 'react-native';
import type { LayoutRectangle } from 'react-native';

/** So much of the content shows however far one scrolls: no room may be as high as the list. */
const LEAST_SHOWN = 180;

interface RoomBelowProps {
	/** Takes the list's frame whenever that has changed. */
	ref: Ref<(frame: LayoutRectangle) => void>;
	/** The height of what lies over the list's bottom. */
	covered: number;
}

/**
 * The room below a list's content: as much as a keyboard has ever taken from the list, or other views have covered.
 * It stays when they go, so that nothing moves under the finger at the content's end. A view of its own, since the
 * list needn't be drawn again for it.
 */
export function RoomBelow({ ref, covered }: RoomBelowProps) {
	const [frame, setFrame] = useState({ width: 0, height: 0, tallest: 0 });
	const taken = frame.tallest - frame.height;
	const wanted = Math.max(covered, Math.min(covered + taken, frame.height - LEAST_SHOWN));
	const [room, setRoom] = useState(covered);
	if (wanted > room) {
		setRoom(wanted);
	}
	useImperativeHandle(ref, () => ({ width, height }: LayoutRectangle) => {
		const isTurned = width !== frame.width;
		if (isTurned) setRoom(covered);
		setFrame({ width, height, tallest: Math.max(height, isTurned ? 0 : frame.tallest) });
	});
	return <View style={{ height: room }} />;
}
