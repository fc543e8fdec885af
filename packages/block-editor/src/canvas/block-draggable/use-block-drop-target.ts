import { useRegistry } from '@veltrane/data/react';
import { generateHapticFeedback } from '@veltrane/host';
import { useRef } from 'react';
import { useSharedValue, withTiming } from 'react-native-reanimated';
import { useBlockListContext } from '../block-list/block-list-context';
import { store } from '../../store';
import { getDropIndex, getLineY } from './drop-place';
import { type DropInformation, onBlockDrop } from './on-block-drop';

/** The distance, in points, that the finger has to move before the drag has a drop position. */
const SLOP = 20;

/**
 * Tracks the position at which the dragged block would be dropped, and the line that marks it. Vertical
 * positions are relative to the list's content.
 */
export function useBlockDropTarget() {
	const registry = useRegistry();
	const { blocksLayouts, getBlockLayoutsOrderedByYCoord } = useBlockListContext();
	const startY = useRef(0);
	/** Undefined until the finger has moved away from where the drag started. */
	const targetBlockIndex = useRef<number>(undefined);
	const line = { y: useSharedValue(0), opacity: useSharedValue(0) };

	/** Moves the line to the gap before the block at this index of the post. */
	function moveLine(at: number, y: number): void {
		const { getBlockOrder, isBlockBeingDragged } = registry.select(store);
		const order = getBlockOrder();
		const before = order.slice(0, at).findLast((clientId) => !isBlockBeingDragged(clientId));
		const after = order.slice(at).find((clientId) => !isBlockBeingDragged(clientId));
		const layouts = blocksLayouts.current;
		const next = getLineY(layouts.get(before ?? ''), layouts.get(after ?? ''), y);
		if (next !== undefined && (next !== line.y.value || line.opacity.value === 0)) {
			line.y.value = next;
			line.opacity.value = 0;
			line.opacity.value = withTiming(1);
			generateHapticFeedback();
		}
	}

	return {
		line,
		onBlockDragStart(y: number) {
			startY.current = y;
		},
		onBlockDragOver(y: number) {
			if (targetBlockIndex.current === undefined && Math.abs(y - startY.current) < SLOP) {
				return;
			}
			const { getBlockIndex } = registry.select(store);
			const layouts = getBlockLayoutsOrderedByYCoord(blocksLayouts.current);
			const next = getDropIndex(layouts, y, getBlockIndex);
			if (next !== targetBlockIndex.current) {
				targetBlockIndex.current = next;
				moveLine(next, y);
			}
		},
		/** Drops the blocks. Does nothing if the finger never moved away from where the drag started. */
		onBlockDrop(drop: DropInformation) {
			if (targetBlockIndex.current !== undefined) {
				onBlockDrop(registry, {
					...drop,
					targetRootClientId: '',
					targetBlockIndex: targetBlockIndex.current,
				});
			}
		},
		onBlockDragEnd() {
			targetBlockIndex.current = undefined;
			line.opacity.value = 0;
		},
	};
}
