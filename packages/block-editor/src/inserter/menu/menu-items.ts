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

/** The block that was copied last in the editor. */
export interface ClipboardItem extends TileItem {
	id: 'clipboard';
	name: string;
	copied: Block;
}

/** What can be chosen in the menu. */
export type MenuItem = InserterItem | ClipboardItem;

/** The block that a choice stands for. */
export const createChosenBlock = (item: MenuItem): Block =>
	'copied' in item
		? // Whole: also what its type can't make anew, such as markup that nobody understood.
			cloneBlock(item.copied)
		: createBlock(
				item.name,
				item.initialAttributes,
				createBlocksFromInnerBlocksTemplate(item.innerBlocks),
			);

/** The blocks that an item stands for in a text; a pattern that isn't synced gives its content. */
export const createItemBlocks = (item: InserterItem): Block[] =>
	item.syncStatus === 'unsynced'
		? parse(item.content ?? '', { __unstableSkipMigrationLogs: true })
		: [createChosenBlock(item)];

/** What may be inserted into a container, and what its items are grouped by. */
export const useInserterBlockItems = (rootClientId: string | null | undefined) =>
	useSelect(
		(select) => ({
			items: select(store).getInserterItems(rootClientId),
			categories: select(blocksStore).getCategories(),
			collections: select(blocksStore).getCollections(),
		}),
		[rootClientId],
	);

/** The block that was copied last, where the container admits it. */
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
