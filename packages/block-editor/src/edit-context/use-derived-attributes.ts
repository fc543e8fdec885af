import type { Block, BlockAttributeValues } from '@veltrane/blocks';
import { useRegistry } from '@veltrane/data/react';
import { useCallback } from 'react';
import { unlock } from '../lock-unlock';
import { store } from '../store';
import type { Dispatch } from '../store/actions/thunk';
import { newsForHost } from '../store/undo-ignore-blocks';

interface DerivedOptions {
	/** The post has changed by it, even if nobody has touched the post yet. */
	isNews?: boolean;
	/** What stands in the block from then on. */
	innerBlocks?: readonly Block[];
}

/**
 * Gives a function that writes what follows from something else, such as a finished upload, into this block
 * alone, whatever is selected. Undo doesn't stop at it.
 */
export function useDerivedAttributes(
	clientId: string,
): (attributes: BlockAttributeValues, options?: DerivedOptions) => void {
	const registry = useRegistry();
	return useCallback(
		(attributes, { isNews = false, innerBlocks } = {}) =>
			registry.batch(() => {
				const { replaceInnerBlocks, syncDerivedUpdates, updateBlockAttributes } = unlock<Dispatch>(
					registry.dispatch(store),
				);
				syncDerivedUpdates(() => {
					updateBlockAttributes(clientId, attributes);
					if (innerBlocks) {
						replaceInnerBlocks(clientId, innerBlocks);
					}
				});
				if (isNews) {
					newsForHost.add(registry.select(store).getBlocks());
				}
			}),
		[clientId, registry],
	);
}
