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
	// Plain loops: a long post is looked through after each change, and few of its blocks hold anything.
	const foundIn = (blocks: readonly Block[]) => {
		const all: Item[] = [];
		for (const block of blocks) {
			const items = found.get(block)!;
			if (items.length > 0) all.push(...items);
		}
		return all;
	};
	return (blocks) => {
		const changed: Block[] = [];
		for (const block of blocks) {
			if (!found.has(block)) changed.push(block);
		}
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
