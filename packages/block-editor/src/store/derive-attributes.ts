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
	/** A damaged block that has the text which this one is saved as from then on. */
	textOf?: Block;
}

/** Writes what follows from something else into a block, whatever is selected. Undo doesn't stop at it. */
export function deriveAttributes(
	registry: Registry,
	clientId: string,
	attributes: BlockAttributeValues,
	{ isNews = false, innerBlocks, textOf }: DerivedOptions = {},
): void {
	registry.batch(() => {
		const { replaceInnerBlocks, syncDerivedUpdates, updateBlock, updateBlockAttributes } =
			unlock<Dispatch>(registry.dispatch(store));
		syncDerivedUpdates(() => {
			updateBlockAttributes(clientId, attributes);
			if (textOf) {
				const { originalContent, __unstableBlockSource } = textOf;
				updateBlock(clientId, { originalContent, __unstableBlockSource });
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
