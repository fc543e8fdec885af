import type { Block } from '@veltrane/blocks';
import { type RichTextValue, isEmpty, split, toHTMLString } from '@veltrane/rich-text';
import type { InsertionMeta } from '../store/actions/insert';
import type { BlockCallbacks } from './types';

export const describePasted = ({ length }: readonly Block[]): InsertionMeta => ({
	source: 'clipboard',
	pasted: length,
});

/**
 * Splits the block at the selection, with the `pasted` blocks between the halves, if any. If only the second
 * half has text, it keeps the identity of the block, so that Enter at the start of a heading moves the
 * heading down instead of creating another one. `store/actions/split.ts` splits selections that may span
 * several blocks or are in no text field.
 */
export function splitBlock(
	value: RichTextValue,
	{ onReplace, onSplit, __unstableOnSplitMiddle: onSplitMiddle }: BlockCallbacks,
	pasted: readonly Block[] = [],
): void {
	if (!onReplace || !onSplit) {
		return;
	}
	const [before, after] = split(value) as [RichTextValue, RichTextValue];
	const isPasting = pasted.length > 0;
	const isAfterKept = isEmpty(before) && !isEmpty(after);
	const makeBlock = (part: RichTextValue, keepsIdentity: boolean) =>
		onSplit(toHTMLString({ value: part }), keepsIdentity);

	const blocks: Block[] = [];
	if (!isPasting || !isEmpty(before)) {
		blocks.push(makeBlock(before, !isAfterKept));
	}
	if (isPasting) {
		blocks.push(...pasted);
	} else if (onSplitMiddle) {
		blocks.push(onSplitMiddle());
	}
	const lastPasted = blocks.length - 1;
	if (!isEmpty(after) || (!isPasting && !onSplitMiddle)) {
		blocks.push(makeBlock(after, isAfterKept));
	}
	if (isPasting) {
		onReplace(blocks, lastPasted, -1, describePasted(pasted));
	} else {
		onReplace(blocks, 1, 0);
	}
}
