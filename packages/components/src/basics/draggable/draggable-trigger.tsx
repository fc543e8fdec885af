import { useEvent } from '@veltrane/compose';
import { useContext, useMemo } from 'react';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import {
	GestureDetector,
	GestureStateManager,
	useLongPressGesture,
} from 'react-native-gesture-handler';
import type { LongPressGestureConfig } from 'react-native-gesture-handler';
import { scheduleOnRN } from 'react-native-worklets';

import { DragSurfaceContext } from './context';

export interface DraggableTriggerProps {
	/** Tells the surface's handlers what is dragged. */
	id: string;
	enabled?: boolean;
	/** How long the press has to last, in milliseconds. */
	minDuration?: number;
	/** Called as the drag begins. */
	onLongPress?: () => void;
	testID?: string;
	children?: ReactNode;
}

/** What can be dragged over the `Draggable` around it, after a long press; shorter ones pass through. */
export function DraggableTrigger({
	id,
	enabled = true,
	minDuration = 500,
	onLongPress,
	testID,
	children,
}: DraggableTriggerProps) {
	const surface = useContext(DragSurfaceContext);
	if (!surface) {
		throw new Error('A DraggableTrigger must stand in a Draggable.');
	}
	const { pan, draggedId } = surface;
	const tellPress = useEvent(() => onLongPress?.());
	// The phone is told of each new object: a block is drawn again with every letter.
	const config = useMemo<LongPressGestureConfig>(
		() => ({
			enabled,
			minDuration,
			simultaneousWith: pan,
			onActivate() {
				'worklet';
				scheduleOnRN(tellPress);
				draggedId.value = id;
				GestureStateManager.activate(pan.handlerTag);
			},
		}),
		[draggedId, enabled, id, minDuration, pan, tellPress],
	);
	const press = useLongPressGesture(config);
	return (
		<GestureDetector gesture={press} touchAction="auto" userSelect="auto">
			<View testID={testID} style={styles.trigger}>
				{children}
			</View>
		</GestureDetector>
	);
}

const styles = StyleSheet.create({ trigger: { flexGrow: 1 } });
