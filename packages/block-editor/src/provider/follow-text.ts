import { type Block, flattenBlocks } from '@veltrane/blocks';
import {
	RichTextData,
	create,
	followPlace,
	followRange,
	sameEnd,
	sameStart,
} from '@veltrane/rich-text';
import type { SelectionEdge } from '../store/state/types';

type Blocks = readonly Block[];

type Place = SelectionEdge & { readonly offset: number };

/**
 * Returns a text of a block. `attribute` is the name of an attribute or, for a text inside of one, a path such
 * as "body.0.cells.1.content".
 */
function textOf(block: Block | undefined, attribute: string | undefined): string {
	const step = (value: unknown, name: string) =>
		(value as Record<string, unknown> | undefined)?.[name];
	const value = attribute?.split('.').reduce<unknown>(step, block?.attributes);
	// Positions in a text are counted without tags, so HTML is converted to plain text.
	return value instanceof RichTextData ? value.text : create({ html: String(value || '') }).text;
}

/** The number of letters on each side of a position by which the position is recognised in another text. */
const CONTEXT = 20;

const before = (text: string, place: number) => text.slice(Math.max(0, place - CONTEXT), place);
const behind = (text: string, place: number) => text.slice(place, place + CONTEXT);

/** Returns how many of the letters around a position are also around the position `place` of another text. */
const compare = (text: string, offset: number, other: string, place: number): number =>
	sameEnd(before(text, offset), before(other, place)) +
	sameStart(behind(text, offset), behind(other, place));

/**
 * Finds a position whose surrounding letters have moved to another block, because somebody has split the text
 * or joined it to another one. `left` is the number of these letters that are still in the former text.
 */
function findMoved(
	text: string,
	{ clientId, attributeKey, offset }: Place,
	was: Blocks,
	now: Blocks,
	left: number,
): Place | undefined {
	if (left === compare(text, offset, text, offset)) {
		return undefined;
	}
	const former = new Map(flattenBlocks(was).map((block) => [block.clientId, block]));
	let most = left;
	let found: Place | undefined;
	for (const block of flattenBlocks(now)) {
		const known = former.get(block.clientId);
		if (block === known || block.clientId === clientId) continue;
		const [old, other] = [textOf(known, attributeKey), textOf(block, attributeKey)];
		const start = sameStart(old, other);
		const end = sameEnd(old, other, Math.min(old.length, other.length) - start);
		// Only the text that was added to the block can contain the moved letters.
		const added = other.slice(start, other.length - end);
		for (let place = 0; place <= added.length; place++) {
			const count = compare(text, offset, added, place);
			if (count > most) {
				most = count;
				found = { clientId: block.clientId, attributeKey, offset: start + place };
			}
		}
	}
	return found;
}

/**
 * Returns where a position is after somebody else has changed the blocks: it moves with the letters around
 * it. Returns undefined if its block was removed with all its words.
 */
function followText(edge: SelectionEdge, was: Blocks, now: Blocks): SelectionEdge | undefined {
	const { clientId, attributeKey, offset } = edge;
	const find = (blocks: Blocks) =>
		flattenBlocks(blocks).find((block) => block.clientId === clientId);
	const after = find(now);
	const [text, newText] = [textOf(find(was), attributeKey), textOf(after, attributeKey)];
	if (offset === undefined || text === newText) {
		return after && edge;
	}
	if (after && offset <= sameStart(text, newText)) {
		return edge;
	}
	const place = followPlace(text, newText, offset);
	const moved = findMoved(
		text,
		{ ...edge, offset },
		was,
		now,
		compare(text, offset, newText, place),
	);
	return moved ?? (after && { ...edge, offset: place });
}

/**
 * Returns where a selection is after somebody else has changed the blocks. The user's next letter replaces all
 * that is selected. So the selected words stay selected without what was written right before them, and only
 * as far as they are still in the same text.
 */
export function followSelection(
	start: SelectionEdge,
	end: SelectionEdge,
	was: Blocks,
	now: Blocks,
): [SelectionEdge | undefined, SelectionEdge | undefined] {
	const [from, to] = [start, end].map((edge) => followText(edge, was, now));
	const { clientId, attributeKey } = start;
	const isInOneText = clientId === end.clientId && attributeKey === end.attributeKey;
	if (!from || !to || !isInOneText || start.offset === end.offset) return [from, to];
	if (from.clientId !== clientId) return [to, to];
	const read = (blocks: Blocks) =>
		textOf(
			flattenBlocks(blocks).find((block) => block.clientId === clientId),
			attributeKey,
		);
	if (to.clientId !== clientId) return [from, { ...from, offset: read(now).length }];
	const range = followRange(read(was), read(now), { start: start.offset!, end: end.offset! });
	return [
		{ ...from, offset: range.start },
		{ ...to, offset: range.end },
	];
}
