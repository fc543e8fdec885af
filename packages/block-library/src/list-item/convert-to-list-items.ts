import { type Block, switchToBlockType } from '@veltrane/blocks';

/** The blocks as items: a list gives its own, a text one for each line. What can't be one joins `leftOut`. */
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
