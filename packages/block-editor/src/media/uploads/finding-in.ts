import type { Block } from '@veltrane/blocks';

/**
 * Returns a function that collects what `find` returns for the given blocks and all their inner blocks, in
 * document order. Blocks that haven't changed aren't searched again. The search isn't recursive, because a
 * post may contain more levels of blocks than the call stack allows.
 */
export function findingIn<Item>(
	find: (block: Block) => readonly Item[],
): (blocks: readonly Block[]) => Item[] {
	const found = new WeakMap<Block, readonly Item[]>();
	// A plain loop for the sake of speed: a long post is searched after each change, and most of its blocks
	// have no items.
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
		// Inner blocks come first, because the result for a block includes theirs.
		for (const block of changed.reverse()) {
			found.set(block, [...find(block), ...foundIn(block.innerBlocks)]);
		}
		return foundIn(blocks);
	};
}
