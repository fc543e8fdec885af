import type { KeyboardAwareListHandle } from '@veltrane/components';
import { createContext, useContext } from 'react';

/** Where a row of the root list lies within the list's content, however far that is scrolled. */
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
	/** Only rows that are drawn have a layout: a place in this list is none in the post. */
	getBlockLayoutsOrderedByYCoord(layouts: BlocksLayouts): BlockLayout[];
	scrollRef: KeyboardAwareListHandle | null;
}

/** Layouts change at every scroll, and nobody is drawn for it: whoever needs them reads them. */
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
