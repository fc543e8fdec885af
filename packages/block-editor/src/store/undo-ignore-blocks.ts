import type { Block } from '@veltrane/blocks';

type Blocks = readonly Block[];

/** Lists that came out of derived updates, which are no steps for undo, each with the list that it was before. */
export const undoIgnoreBlocks = new WeakMap<Blocks, Blocks>();

/** Those among them that the owner of the post has to get although nobody has touched it. */
export const newsForHost = new WeakSet<readonly Block[]>();
