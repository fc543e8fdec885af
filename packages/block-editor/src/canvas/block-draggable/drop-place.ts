import type { BlockLayout } from '../block-list/block-list-context';
import { getNearestBlockIndex } from './nearest-edge';

type Extent = Pick<BlockLayout, 'y' | 'height'>;

/**
 * The index in the post at which a block lands that is let go at `y`, before its own place is given up.
 * Only the rows that are drawn have layouts; `getBlockIndex` tells where in the post they are.
 */
export function getDropIndex(
	layouts: readonly BlockLayout[],
	y: number,
	getBlockIndex: (clientId: string) => number,
): number {
	// The next drawn row need not be the next in the post: the one with the caret is drawn wherever it is.
	return getNearestBlockIndex(layouts, { x: 0, y }, 'vertical', false, getBlockIndex) ?? 0;
}

/**
 * Where the line is drawn that marks a gap. What is dragged leaves its room between the blocks: the line
 * is then at the end of it that is nearer to the finger.
 */
export function getLineY(before?: Extent, after?: Extent, y = 0): number | undefined {
	const end = before && before.y + before.height;
	const top = Math.floor(end ?? after?.y ?? NaN);
	const bottom = Math.floor(after?.y ?? end ?? NaN);
	const nearer = (top + bottom) / 2 < y ? bottom : top;
	return Number.isNaN(nearer) ? undefined : nearer;
}
