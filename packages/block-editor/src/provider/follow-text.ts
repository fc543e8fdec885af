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

/**
 * Returns the items of a list in a block, one text for each index. If the block has several lists with this
 * name, such as the cells of each row, their items with the same index are one text: a column.
 */
function itemsOf({ attributes }: Block, name: string): string[] {
	const items: unknown[][] = [];
	JSON.stringify(attributes, (key, value: unknown) => {
		if (key === name && Array.isArray(value)) {
			value.forEach((item, index) => (items[index] ??= []).push(item));
		}
		return value;
	});
	return items.map((item) => JSON.stringify(item));
}

/**
 * Returns the index of an item after somebody else has inserted or deleted items of its list. Returns
 * undefined if the item was deleted.
 */
function followItem(
	was: readonly string[],
	now: readonly string[],
	index: number,
): number | undefined {
	const growth = now.length - was.length;
	if (growth === 0) return index;
	let most = -1;
	let found: number | undefined;
	// The change was made at the place that leaves most items the same.
	for (let place = 0; place <= Math.min(was.length, now.length); place++) {
		const follow = (at: number) =>
			at < place ? at : at + growth < place ? undefined : at + growth;
		const same = was.filter((item, at) => item === now[follow(at) ?? -1]).length;
		// Among equal items, such as empty rows, several places are as likely. Then the caret doesn't move.
		const isStill = index < place && was[index] === now[index];
		const likelihood = isStill ? same + 0.5 : same;
		if (likelihood > most) [most, found] = [likelihood, follow(index)];
	}
	return found;
}

/**
 * Returns the path of a text after somebody else has inserted or deleted items of the lists on it, such as
 * the rows of a table. Returns undefined if the text was deleted with its item.
 */
function followPath(path: string, was: Block, now: Block): string | undefined {
	const steps = path.split('.');
	for (const [at, step] of steps.entries()) {
		if (!/^\d+$/.test(step)) continue;
		const [before, after] = [was, now].map((block) => itemsOf(block, steps[at - 1]!));
		const index = followItem(before!, after!, Number(step));
		if (index === undefined) return undefined;
		steps[at] = String(index);
	}
	return steps.join('.');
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
 * it. Returns undefined if its block was removed with all its words. If only its text was deleted, such as a
 * cell with its row, the whole block is selected.
 */
function followText(edge: SelectionEdge, was: Blocks, now: Blocks): SelectionEdge | undefined {
	const { clientId, attributeKey, offset } = edge;
	const [former, after] = [was, now].map((blocks) =>
		flattenBlocks(blocks).find((block) => block.clientId === clientId),
	);
	let next = edge;
	if (attributeKey && former && after) {
		const path = followPath(attributeKey, former, after);
		if (path === undefined) return { clientId };
		next = { ...edge, attributeKey: path };
	}
	const [text, newText] = [textOf(former, attributeKey), textOf(after, next.attributeKey)];
	if (offset === undefined || text === newText) {
		return after && next;
	}
	if (after && offset <= sameStart(text, newText)) {
		return next;
	}
	const place = followPlace(text, newText, offset);
	const moved = findMoved(
		text,
		{ ...edge, offset },
		was,
		now,
		compare(text, offset, newText, place),
	);
	return moved ?? (after && { ...next, offset: place });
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
	// Without an offset, the whole block is selected, as the text was deleted.
	if (from?.offset === undefined || !to || !isInOneText || start.offset === end.offset) {
		return [from, to];
	}
	if (from.clientId !== clientId) return [to, to];
	const read = (blocks: Blocks, edge: SelectionEdge) =>
		textOf(
			flattenBlocks(blocks).find((block) => block.clientId === clientId),
			edge.attributeKey,
		);
	const newText = read(now, from);
	if (to.clientId !== clientId) return [from, { ...from, offset: newText.length }];
	const range = followRange(read(was, start), newText, { start: start.offset!, end: end.offset! });
	return [
		{ ...from, offset: range.start },
		{ ...to, offset: range.end },
	];
}
