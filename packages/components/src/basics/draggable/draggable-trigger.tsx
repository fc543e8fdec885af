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
	/** The id that the handlers of the surrounding `Draggable` receive for this trigger. */
	id: string;
	enabled?: boolean;
	/** The duration of the long press that begins a drag, in milliseconds. */
	minDuration?: number;
	/** Called as the drag begins. */
	onLongPress?: () => void;
	testID?: string;
	children?: ReactNode;
}

/**
 * Makes its children draggable over the surrounding `Draggable` after a long press. Shorter touches reach the
 * children.
 */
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
	// Memoized, because each new object is sent to the native side, and a block renders again with every
	// typed letter.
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
