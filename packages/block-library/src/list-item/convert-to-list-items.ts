import { type Block, switchToBlockType } from '@veltrane/blocks';

/**
 * Converts blocks to list items. A list is replaced by its items, and a text by one item for each line.
 * Blocks that can't be converted are added to `leftOut`.
 */
export function convertToListItems(blocks: readonly Block[], leftOut: Block[] = []): Block[] {
	return blocks.flatMap((block) => {
		if (block.name === 'core/list-item') {
			return block;
		}
		const lists = block.name === 'core/list' ? [block] : switchToBlockType(block, 'core/list');
		if (lists) {
			return lists.flatMap(({ innerBlocks }) => innerBlocks);
		}
		const texts = switchToBlockType(block, 'core/paragraph');
		if (!texts) {
			leftOut.push(block);
		}
		return convertToListItems(texts ?? [], leftOut);
	});
}
