import { useImperativeHandle, useState } from 'react';
import type { Ref } from 'react';
import { View } from 'react-native';
import type { LayoutRectangle } from 'react-native';

/**
 * How much of the content stays visible however far the user scrolls. The space below the content must be
 * lower than the list by this height.
 */
const LEAST_SHOWN = 180;

interface RoomBelowProps {
	/** A function that must be called with the list's frame whenever the frame has changed. */
	ref: Ref<(frame: LayoutRectangle) => void>;
	/** The height of the views that cover the bottom of the list. */
	covered: number;
}

/**
 * The empty space below a list's content. It is as high as the largest part of the list that a keyboard or
 * other views have covered so far. The space stays when they disappear, so that the end of the content
 * doesn't move under the finger. This is a component of its own, so that the list needn't render again when
 * the space changes.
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
