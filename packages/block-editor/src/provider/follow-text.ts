import { type Block, flattenBlocks } from '@veltrane/blocks';
import { RichTextData, create, followPlace, sameEnd, sameStart } from '@veltrane/rich-text';
import type { SelectionEdge } from '../store/state/types';

type Blocks = readonly Block[];

type Place = SelectionEdge & { readonly offset: number };

function textOf(block: Block | undefined, attribute: string | undefined): string {
	const value: unknown = attribute && block?.attributes[attribute];
	// Places are counted without the tags around the words.
	return value instanceof RichTextData ? value.text : create({ html: String(value || '') }).text;
}

/** So many letters at each side tell a place from others. */
const CONTEXT = 20;

const before = (text: string, place: number) => text.slice(Math.max(0, place - CONTEXT), place);
const behind = (text: string, place: number) => text.slice(place, place + CONTEXT);

/** How many of the letters around a place stand around another one too. */
const compare = (text: string, offset: number, other: string, place: number): number =>
	sameEnd(before(text, offset), before(other, place)) +
	sameStart(behind(text, offset), behind(other, place));

/** Finds a place whose letters have left their text: somebody has split it there, or joined it to another one. */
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
		// What it had before has come from nowhere.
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
 * A place in blocks that somebody else has changed: it goes along with the letters around it. There is none
 * where its block has gone with all its words.
 */
export function followText(
	edge: SelectionEdge,
	was: Blocks,
	now: Blocks,
): SelectionEdge | undefined {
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
