import { type DragPosition, Draggable } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { generateHapticFeedback } from '@veltrane/host';
import { type ComponentProps, type ReactNode, useEffect, useRef, useState } from 'react';
import { type ScrollEvent, useSharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { store } from '../../store';
import { useCachedTruthy } from '../../toolbar/use-cached-truthy';
import { DroppingInsertionPoint, FingerChip } from './drag-marks';
import { useAutoScrollWhileDragging } from './use-auto-scroll-while-dragging';
import { useBlockDropTarget } from './use-block-drop-target';

interface BlockDraggableWrapperProps {
	/** Renders the list. The list has to call `onScroll` on the UI thread. */
	children: (list: { onScroll: (event: ScrollEvent) => void }) => ReactNode;
}

/**
 * The interval, in milliseconds, at which the drop position is computed. The dragged icon follows the finger
 * at every frame.
 */
const LOOK = 80;

/** Lets the user drag the blocks of the post to another position in the list. */
export function BlockDraggableWrapper({ children }: BlockDraggableWrapperProps): ReactNode {
	const registry = useRegistry();
	const x = useSharedValue(0);
	const y = useSharedValue(0);
	const offset = useSharedValue(0);
	const isDragging = useSharedValue(false);
	const dropTarget = useBlockDropTarget();
	const autoScroll = useAutoScrollWhileDragging({ y, offset });

	// The drop position is computed even while the finger rests, as the post may scroll and render its blocks
	// with a delay.
	const timer = useRef<ReturnType<typeof setInterval>>(undefined);
	const look = useEvent(() => {
		autoScroll.measure();
		dropTarget.onBlockDragOver(y.value + offset.value);
	});

	const start = useEvent((clientId: string) => {
		registry.dispatch(store).startDraggingBlocks([clientId]);
		dropTarget.onBlockDragStart(y.value + offset.value);
		autoScroll.measure();
		autoScroll.start();
		timer.current = setInterval(look, LOOK);
		generateHapticFeedback();
	});
	const end = useEvent((clientId?: string) => {
		const { selectBlock, stopDraggingBlocks } = registry.dispatch(store);
		autoScroll.stop();
		clearInterval(timer.current);
		if (clientId !== undefined) {
			look();
			dropTarget.onBlockDrop({
				type: 'block',
				srcClientIds: [clientId],
				srcRootClientId: '',
			});
			void selectBlock(clientId);
		}
		dropTarget.onBlockDragEnd();
		void stopDraggingBlocks();
	});
	const breakOff = useEvent(() => {
		if (isDragging.value) {
			end();
		}
	});
	useEffect(() => breakOff, [breakOff]);

	// The handlers never change, so that a render doesn't interrupt a drag.
	const [{ onScroll, ...dragHandlers }] = useState(() => ({
		onScroll({ contentOffset }: ScrollEvent) {
			'worklet';
			offset.value = contentOffset.y;
		},
		onDragStart(drag: DragPosition & { id: string }) {
			'worklet';
			x.value = drag.x;
			y.value = drag.y;
			isDragging.value = true;
			scheduleOnRN(start, drag.id);
		},
		onDragOver(position: DragPosition) {
			'worklet';
			x.value = position.x;
			y.value = position.y;
		},
		onDragEnd({ id }: { id?: string }) {
			'worklet';
			isDragging.value = false;
			scheduleOnRN(end, id);
		},
	}));

	return (
		<>
			<Draggable testID="block-draggable-wrapper" {...dragHandlers}>
				{children({ onScroll })}
			</Draggable>
			<DragMarks line={{ ...dropTarget.line, offset }} finger={{ x, y }} />
		</>
	);
}

interface DragMarksProps {
	line: ComponentProps<typeof DroppingInsertionPoint>;
	finger: ComponentProps<typeof FingerChip>;
}

/**
 * The marks are mounted when the user first drags a block: animated views are slow to set up, and most posts
 * never need them.
 */
function DragMarks({ line, finger }: DragMarksProps): ReactNode {
	const hasDragged = useCachedTruthy(
		useSelect((select) => select(store).getDraggedBlockClientIds().length > 0, []),
	);
	return (
		hasDragged && (
			<>
				<DroppingInsertionPoint {...line} />
				<FingerChip {...finger} />
			</>
		)
	);
}
