import { useMemo, useState } from 'react';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import type { PanGestureConfig } from 'react-native-gesture-handler';
import { useSharedValue } from 'react-native-reanimated';

import { DragSurfaceContext } from './context';

/** The position of the finger on the surface. */
export interface DragPosition {
	x: number;
	y: number;
}

/**
 * The handlers must be worklets: they run on the UI thread. Changing a handler during a drag may cancel the
 * drag.
 */
export interface DraggableProps {
	/** Called when a trigger has been pressed long enough; `id` is the trigger's id. */
	onDragStart?: (drag: DragPosition & { id: string }) => void;
	onDragOver?: (position: DragPosition) => void;
	/**
	 * Called at the end of each drag that `onDragStart` has reported. Without an `id`, the drag was cancelled
	 * and nothing may be dropped.
	 */
	onDragEnd?: (drop: { id?: string }) => void;
	testID?: string;
	children?: ReactNode;
}

/** The surface on which the content of a `DraggableTrigger` can be dragged. */
export function Draggable({
	onDragStart,
	onDragOver,
	onDragEnd,
	testID,
	children,
}: DraggableProps) {
	const draggedId = useSharedValue('');
	// The surface follows the finger instead of the trigger, because scrolling may unmount the trigger during
	// the drag.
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
	// The context's value never changes: triggers use only the gesture's tag, which stays the same when the
	// handlers change.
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
