import type { Block, BlockAttributeValues } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { unlock } from '../lock-unlock';
import type { Dispatch } from './actions/thunk';
import { store } from './index';
import { factsOf } from './list-facts';

export interface DerivedOptions {
	/** The post has changed by it, even if nobody has touched the post yet. */
	isNews?: boolean;
	/** What stands in the block from then on. */
	innerBlocks?: readonly Block[];
	/** What a damaged block is saved as. */
	text?: Pick<Block, 'originalContent' | '__unstableBlockSource'>;
}

/** Writes what follows from something else into a block, whatever is selected. Undo doesn't stop at it. */
export function deriveAttributes(
	registry: Registry,
	clientId: string,
	attributes: BlockAttributeValues,
	{ isNews = false, innerBlocks, text }: DerivedOptions = {},
): void {
	registry.batch(() => {
		const { replaceInnerBlocks, syncDerivedUpdates, updateBlock, updateBlockAttributes } =
			unlock<Dispatch>(registry.dispatch(store));
		syncDerivedUpdates(() => {
			updateBlockAttributes(clientId, attributes);
			if (text) {
				updateBlock(clientId, text);
			}
			if (innerBlocks) {
				replaceInnerBlocks(clientId, innerBlocks);
			}
		});
		if (isNews) {
			factsOf(registry.select(store).getBlocks()).isNewsForHost = true;
		}
	});
}
