import type { BlockLayout } from '../block-list/block-list-context';
import { getNearestBlockIndex } from './nearest-edge';

type Extent = Pick<BlockLayout, 'y' | 'height'>;

/**
 * Returns the index in the post at which a dragged block lands if it is dropped at `y`, counted while the
 * dragged block is still at its old position. Only rendered rows have layouts, so `getBlockIndex` returns
 * their index in the post.
 */
export function getDropIndex(
	layouts: readonly BlockLayout[],
	y: number,
	getBlockIndex: (clientId: string) => number,
): number {
	// `getBlockIndex` is needed because two rendered rows needn't be adjacent in the post: the row with the
	// caret is always rendered.
	return getNearestBlockIndex(layouts, { x: 0, y }, 'vertical', false, getBlockIndex) ?? 0;
}

/**
 * Returns the vertical position of the line that marks the gap between the blocks `before` and `after`. The
 * dragged block stays visible at its old position. In the gap there, the line is drawn above or below the
 * dragged block, whichever is nearer to the finger.
 */
export function getLineY(before?: Extent, after?: Extent, y = 0): number | undefined {
	const end = before && before.y + before.height;
	const top = Math.floor(end ?? after?.y ?? NaN);
	const bottom = Math.floor(after?.y ?? end ?? NaN);
	const nearer = (top + bottom) / 2 < y ? bottom : top;
	return Number.isNaN(nearer) ? undefined : nearer;
}
