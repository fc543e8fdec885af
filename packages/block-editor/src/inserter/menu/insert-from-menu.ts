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
		void sheetHasBegunToLeave().then(() => insert(registry, insertion, block));
	} else {
		insert(registry, insertion, block);
	}
}

/** Before that, iOS gives neither the keyboard nor the screen reader to what is under the sheet. */
async function sheetHasBegunToLeave(): Promise<void> {
	const isScreenReaderOn = await AccessibilityInfo.isScreenReaderEnabled();
	await new Promise((resolve) => setTimeout(resolve, isScreenReaderOn ? 200 : 100));
}

function insert(
	registry: Registry,
	{ rootClientId, index, replacedClientId }: Insertion,
	block: Block,
): void {
	const { hideInsertionPoint, insertBlock, replaceBlocks } = registry.dispatch(store);
	registry.batch(() => {
		// The host may have changed the post while somebody was choosing.
		if (replacedClientId && registry.select(store).getBlock(replacedClientId)) {
			replaceBlocks(replacedClientId, block, 0, 0, META);
		} else {
			insertBlock(block, index, rootClientId, true, META);
		}
		hideInsertionPoint();
	});
}
