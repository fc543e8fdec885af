import { type Block, isUnmodifiedBlock } from '@veltrane/blocks';

/** Whether nobody misses the block: it is as it was made, and nothing stands in it. */
export const isBlankBlock = (block: Block): boolean =>
	block.innerBlocks.length === 0 && isUnmodifiedBlock(block);
