import type { Block, BlockAttributeValues } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { unlock } from '../lock-unlock';
import type { Dispatch } from './actions/thunk';
import { store } from './index';
import { factsOf } from './list-facts';

export interface DerivedOptions {
	/** The host has to be told of the change even if the user hasn't edited the post yet. */
	isNews?: boolean;
	/** The block's new inner blocks. */
	innerBlocks?: readonly Block[];
	/** An invalid block whose saved text the block takes over. */
	textOf?: Block;
}

/**
 * Sets attributes that follow from something else, such as a picture's address after its upload. Only this
 * block changes, even if several blocks are selected, and there is no undo step.
 */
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
