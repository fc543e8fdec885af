import { useMemo, useState } from 'react';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import type { PanGestureConfig } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';

import { DragSurfaceContext } from './context';

/** Where the finger is on the surface. */
export interface DragPosition {
	x: number;
	y: number;
}

/** The handlers run on the UI thread: they are worklets. New ones in the middle of a drag may break it off. */
export interface DraggableProps {
	/** A trigger was pressed long enough; `id` is its own. */
	onDragStart?: (drag: DragPosition & { id: string }) => void;
	onDragOver?: (position: DragPosition) => void;
	/** Comes once for each start. Without an `id` the drag was broken off: nothing is to be dropped. */
	onDragEnd?: (drop: { id?: string }) => void;
	testID?: string;
	children?: ReactNode;
}

/** The surface on which what stands in a `DraggableTrigger` can be dragged. */
export function Draggable({
	onDragStart,
	onDragOver,
	onDragEnd,
	testID,
	children,
}: DraggableProps) {
	const draggedId = useSharedValue('');
	// The surface follows the finger, not the trigger: that may be gone once its list has scrolled.
	const config = useMemo<PanGestureConfig>(
		() => ({
			manualActivation: true,
			maxPointers: 1,
			onActivate({ x, y }) {
				'worklet';
				onDragStart?.({ x, y, id: draggedId.value });
			},
			onUpdate({ x, y }) {
				'worklet';
				onDragOver?.({ x, y });
			},
			onDeactivate({ canceled }) {
				'worklet';
				onDragEnd?.(canceled ? {} : { id: draggedId.value });
			},
		}),
		[draggedId, onDragStart, onDragOver, onDragEnd],
	);
	const pan = usePanGesture(config);
	// Triggers use no more of the gesture than its tag, which stays when the handlers change.
	const [surface] = useState({ pan, draggedId });
	return (
		<DragSurfaceContext value={surface}>
			<GestureDetector gesture={pan} touchAction="auto" userSelect="auto">
				<View style={styles.surface} testID={testID}>
					{children}
				</View>
			</GestureDetector>
		</DragSurfaceContext>
	);
}

const styles = StyleSheet.create({ surface: { flex: 1 } });
