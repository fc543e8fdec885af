import type { Block } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { AccessibilityInfo, Platform } from 'react-native';
import { store } from '../../store';
import type { Insertion } from '../insertion-position';

/** Who inserts; views that treat freshly picked blocks apart ask the store for it. */
const META = { source: 'inserter_menu' };

/** Puts a chosen block into its place and selects it: on Android at once, on iOS in a moment. */
export function insertFromMenu(registry: Registry, insertion: Insertion, block: Block): void {
	if (Platform.OS === 'ios') {
		void sheetHasBegunToLeave().then(() => insert(registry, insertion, [block]));
	} else {
		insert(registry, insertion, [block]);
	}
}

/** Before that, iOS gives neither the keyboard nor the screen reader to what is under the sheet. */
async function sheetHasBegunToLeave(): Promise<void> {
	const isScreenReaderOn = await AccessibilityInfo.isScreenReaderEnabled();
	await new Promise((resolve) => setTimeout(resolve, isScreenReaderOn ? 200 : 100));
}

/** The last of them is selected, so that what is inserted next follows them all. */
export function insert(
	registry: Registry,
	{ rootClientId, index, replacedClientId }: Insertion,
	blocks: readonly Block[],
): void {
	const { getBlock, getBlockCount, getBlockOrder } = registry.select(store);
	const { hideInsertionPoint, insertBlocks, replaceBlocks, selectBlock } = registry.dispatch(store);
	registry.batch(() => {
		// The host may have changed the post while somebody was choosing.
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
