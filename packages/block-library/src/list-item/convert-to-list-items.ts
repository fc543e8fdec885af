import { type Block, switchToBlockType } from '@veltrane/blocks';

/** The blocks as items: a list gives its own, a text one for each line. What can't be one is left out. */
export function convertToListItems(blocks: readonly Block[]): Block[] {
	return blocks.flatMap((block) => {
		if (block.name === 'core/list-item') {
			return block;
		}
		const lists = block.name === 'core/list' ? [block] : switchToBlockType(block, 'core/list');
		return lists
			? lists.flatMap(({ innerBlocks }) => innerBlocks)
			: convertToListItems(switchToBlockType(block, 'core/paragraph') ?? []);
	});
}
