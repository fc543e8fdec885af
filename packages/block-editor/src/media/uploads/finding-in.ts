import type { Block } from '@veltrane/blocks';

/**
 * Makes a function that gives what `find` finds in blocks and in all that stands in them, each block before those
 * in it. It looks into a block again only when it has changed, and goes down without recursion: posts may nest
 * deeper than the stack reaches.
 */
export function findingIn<Item>(
	find: (block: Block) => readonly Item[],
): (blocks: readonly Block[]) => Item[] {
	const found = new WeakMap<Block, readonly Item[]>();
	const foundIn = (blocks: readonly Block[]) => blocks.flatMap((block) => found.get(block)!);
	return (blocks) => {
		const changed = blocks.filter((block) => !found.has(block));
		for (let index = 0; index < changed.length; index++) {
			for (const inner of changed[index]!.innerBlocks) {
				if (!found.has(inner)) changed.push(inner);
			}
		}
		// The innermost first.
		for (const block of changed.reverse()) {
			found.set(block, [...find(block), ...foundIn(block.innerBlocks)]);
		}
		return foundIn(blocks);
	};
}
