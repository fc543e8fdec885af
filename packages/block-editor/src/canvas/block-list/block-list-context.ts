import type { KeyboardAwareListHandle } from '@veltrane/components';
import { createContext, useContext } from 'react';

/** The position and size of a row of the post's list, relative to the list's content. */
export interface BlockLayout {
	clientId: string;
	rootClientId: string;
	x: number;
	y: number;
	width: number;
	height: number;
}

type BlocksLayouts = Map<string, BlockLayout>;

type LayoutUpdate = BlockLayout | { clientId: string; shouldRemove: true };

export interface BlockListContextValue {
	blocksLayouts: { current: BlocksLayouts };
	updateBlocksLayouts(blocksLayouts: { current: BlocksLayouts }, update: LayoutUpdate): void;
	findBlockLayoutByClientId(layouts: BlocksLayouts, clientId: string): BlockLayout | undefined;
	/**
	 * Returns the layouts from top to bottom. Only rendered rows have one, so an index in this list is no
	 * index in the post.
	 */
	getBlockLayoutsOrderedByYCoord(layouts: BlocksLayouts): BlockLayout[];
	scrollRef: KeyboardAwareListHandle | null;
}

/**
 * The layouts are in a mutable object, as they change whenever the list scrolls, and no view should render
 * for that.
 */
export const DEFAULT_BLOCK_LIST_CONTEXT: BlockListContextValue = {
	blocksLayouts: { current: new Map() },
	updateBlocksLayouts({ current }, update) {
		if ('shouldRemove' in update) {
			current.delete(update.clientId);
		} else {
			current.set(update.clientId, update);
		}
	},
	findBlockLayoutByClientId: (layouts, clientId) => layouts.get(clientId),
	getBlockLayoutsOrderedByYCoord: (layouts) => [...layouts.values()].sort((a, b) => a.y - b.y),
	scrollRef: null,
};

const BlockListContext = createContext(DEFAULT_BLOCK_LIST_CONTEXT);

export const BlockListProvider = BlockListContext.Provider;

export const useBlockListContext = (): BlockListContextValue => useContext(BlockListContext);
