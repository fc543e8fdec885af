import { useRegistry } from '@veltrane/data/react';
import { generateHapticFeedback } from '@veltrane/host';
import { useRef } from 'react';
import { useSharedValue, withTiming } from 'react-native-reanimated';
import { useBlockListContext } from '../block-list/block-list-context';
import { store } from '../../store';
import { getDropIndex, getLineY } from './drop-place';

/** A finger that moves less than this stays where it is. */
const SLOP = 20;

/** Where in the post the dragged block would land, and the line that shows it. */
export function useDropPlace() {
	const registry = useRegistry();
	const { blocksLayouts, getBlockLayoutsOrderedByYCoord } = useBlockListContext();
	const startY = useRef(0);
	/** None until the finger has moved away from where it picked the block up. */
	const index = useRef<number>(undefined);
	const line = { y: useSharedValue(0), opacity: useSharedValue(0) };

	/** Shows the line in the gap at an index of the post. */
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
		start(y: number) {
			startY.current = y;
		},
		/** The finger is at this height of the list's content. */
		look(y: number) {
			if (index.current === undefined && Math.abs(y - startY.current) < SLOP) {
				return;
			}
			const { getBlockIndex } = registry.select(store);
			const layouts = getBlockLayoutsOrderedByYCoord(blocksLayouts.current);
			const next = getDropIndex(layouts, y, getBlockIndex);
			if (next !== index.current) {
				index.current = next;
				moveLine(next, y);
			}
		},
		drop(clientId: string) {
			const { getBlockIndex } = registry.select(store);
			const from = getBlockIndex(clientId);
			const to = index.current ?? from;
			// Its own place is given up first. Without a move there is nothing to undo.
			const place = from < to ? to - 1 : to;
			if (from >= 0 && place !== from) {
				registry.dispatch(store).moveBlocksToPosition([clientId], '', '', place);
			}
		},
		reset() {
			index.current = undefined;
			line.opacity.value = 0;
		},
	};
}
