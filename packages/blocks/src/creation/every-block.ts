// Visits or rebuilds all blocks of a post without recursion, as blocks may be nested deeper than the call
// stack allows.
import type { Block } from '../types';

/** Returns the blocks and all of their inner blocks, in the order of the post. */
export function flattenBlocks(blocks: readonly Block[]): Block[] {
	const all: Block[] = [];
	const rest = blocks.slice().reverse();
	for (let block = rest.pop(); block; block = rest.pop()) {
		all.push(block);
		const { innerBlocks } = block;
		for (let index = innerBlocks.length - 1; index >= 0; index--) rest.push(innerBlocks[index]!);
	}
	return all;
}

/** Rebuilds the blocks from the innermost outwards. `make` receives each block with its rebuilt inner blocks. */
export function rebuildBlocks(
	blocks: readonly Block[],
	make: (block: Block, innerBlocks: Block[]) => Block,
): Block[] {
	const made: Block[] = [];
	for (const block of flattenBlocks(blocks).reverse()) {
		// The block's inner blocks were rebuilt just before it, in reverse order.
		const innerBlocks = made.splice(made.length - block.innerBlocks.length).reverse();
		made.push(make(block, innerBlocks));
	}
	return made.reverse();
}
