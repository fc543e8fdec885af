import {
	type Block,
	cloneBlock,
	createBlock,
	createBlocksFromInnerBlocksTemplate,
	getBlockType,
	parse,
	store as blocksStore,
} from '@veltrane/blocks';
import { getClipboard } from '@veltrane/components';
import { useSelect } from '@veltrane/data/react';
import { useMemo } from 'react';
import { store } from '../../store';
import type { InserterItem } from '../../store/selectors/inserter';
import type { TileItem } from '../grid/inserter-button';

/** The menu item for the block that was copied last in the editor. */
export interface ClipboardItem extends TileItem {
	id: 'clipboard';
	name: string;
	copied: Block;
}

/** An item that the user can choose in the menu. */
export type MenuItem = InserterItem | ClipboardItem;

/** Creates the block that a menu item stands for. */
export const createChosenBlock = (item: MenuItem): Block =>
	'copied' in item
		? // Cloned with all its data: `createBlock` would lose what isn't in the attributes, such as the markup of an invalid block.
			cloneBlock(item.copied)
		: createBlock(
				item.name,
				item.initialAttributes,
				createBlocksFromInnerBlocksTemplate(item.innerBlocks),
			);

/** Creates the blocks that an item inserts into the post. An unsynced pattern inserts its content. */
export const createItemBlocks = (item: InserterItem): Block[] =>
	item.syncStatus === 'unsynced'
		? parse(item.content ?? '', { __unstableSkipMigrationLogs: true })
		: [createChosenBlock(item)];

/**
 * Returns the items that can be inserted into a container, with the categories and collections that group
 * them.
 */
export const useInserterBlockItems = (rootClientId: string | null | undefined) =>
	useSelect(
		(select) => ({
			items: select(store).getInserterItems(rootClientId),
			categories: select(blocksStore).getCategories(),
			collections: select(blocksStore).getCollections(),
		}),
		[rootClientId],
	);

/** Returns the menu item for the block that was copied last, if the container accepts the block. */
export function useClipboardBlock(
	rootClientId: string | null | undefined,
): ClipboardItem | undefined {
	const clipboard = getClipboard();
	const copied = useMemo(
		() => (typeof clipboard === 'string' ? parse(clipboard)[0] : undefined),
		[clipboard],
	);
	const canInsert = useSelect(
		(select) => copied && select(store).canInsertBlockType(copied.name, rootClientId),
		[copied, rootClientId],
	);
	return useMemo(() => {
		const blockType = copied && getBlockType(copied.name);
		return blockType && canInsert
			? { id: 'clipboard', name: blockType.name, icon: blockType.icon, copied }
			: undefined;
	}, [copied, canInsert]);
}
