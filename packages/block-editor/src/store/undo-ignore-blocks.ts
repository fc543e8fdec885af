import type { Block } from '@veltrane/blocks';

type Blocks = readonly Block[];

/** Lists that came out of derived updates, which are no steps for undo, each with the list that it was before. */
export const undoIgnoreBlocks = new WeakMap<Blocks, Blocks>();

/** Whether nothing but derived updates lies between two lists; one batch may hold several. */
export function isDerivedFrom(blocks: Blocks, earlier: Blocks): boolean {
	let former = undoIgnoreBlocks.get(blocks);
	while (former && former !== earlier) {
		former = undoIgnoreBlocks.get(former);
	}
	return former !== undefined;
}

/** Derived lists that the owner of the post has to get although nobody has touched it. */
export const newsForHost = new WeakSet<readonly Block[]>();
