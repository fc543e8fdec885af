import type { Block } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { AccessibilityInfo, Platform } from 'react-native';
import { store } from '../../store';
import type { Insertion } from '../insertion-position';

/**
 * Tells the store that the blocks come from the inserter menu, as some views treat such new blocks
 * differently.
 */
const META = { source: 'inserter_menu' };

/** Inserts the block that the user chose, and selects it. On iOS, this happens with a short delay. */
export function insertFromMenu(registry: Registry, insertion: Insertion, block: Block): void {
	if (Platform.OS === 'ios') {
		void sheetHasBegunToLeave().then(() => insert(registry, insertion, [block]));
	} else {
		insert(registry, insertion, [block]);
	}
}

/**
 * Waits until the sheet has begun to close. Until then, iOS doesn't let the keyboard or the screen reader
 * focus anything under the sheet.
 */
async function sheetHasBegunToLeave(): Promise<void> {
	const isScreenReaderOn = await AccessibilityInfo.isScreenReaderEnabled();
	await new Promise((resolve) => setTimeout(resolve, isScreenReaderOn ? 200 : 100));
}

/** Inserts the blocks and selects the last one, so that the next insertion follows all of them. */
export function insert(
	registry: Registry,
	{ rootClientId, index, replacedClientId }: Insertion,
	blocks: readonly Block[],
): void {
	const { getBlock, getBlockCount, getBlockOrder } = registry.select(store);
	const { hideInsertionPoint, insertBlocks, replaceBlocks, selectBlock } = registry.dispatch(store);
	registry.batch(() => {
		// The host may have removed the empty block while the menu was open.
		if (replacedClientId && getBlock(replacedClientId)) {
			replaceBlocks(replacedClientId, blocks, blocks.length - 1, 0, META);
		} else {
			const countAfter = getBlockCount(rootClientId) - index;
			insertBlocks(blocks, index, rootClientId, true, 0, META);
			const last = getBlockOrder(rootClientId).at(-countAfter - 1);
			if (last && blocks.length > 1) selectBlock(last);
		}
		hideInsertionPoint();
	});
}
