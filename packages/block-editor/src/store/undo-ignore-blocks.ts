import type { Block } from '@veltrane/blocks';

/** Lists of top-level blocks that came out of derived updates, which are no steps for undo. */
export const undoIgnoreBlocks = new WeakSet<readonly Block[]>();
