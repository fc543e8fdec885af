// For whoever looks at, or makes anew, all blocks of a post: it may nest deeper than an engine's calls.
import type { Block } from '../types';

/** The blocks and all that stand in them, in the order of the post. */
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

/** The blocks made anew, from the innermost outwards: `make` gets each with what its inner blocks have become. */
export function rebuildBlocks(
	blocks: readonly Block[],
	make: (block: Block, innerBlocks: Block[]) => Block,
): Block[] {
	const made: Block[] = [];
	for (const block of flattenBlocks(blocks).reverse()) {
		// Made last, and from the last to the first.
		const innerBlocks = made.splice(made.length - block.innerBlocks.length).reverse();
		made.push(make(block, innerBlocks));
	}
	return made.reverse();
}
