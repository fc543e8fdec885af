import { type Block, flattenBlocks } from '@veltrane/blocks';
import { RichTextData } from '@veltrane/rich-text';
import type { SelectionEdge } from '../store/state/types';

type Blocks = readonly Block[];

function textOf(block: Block | undefined, attribute: string | undefined): string {
	const value: unknown = attribute && block?.attributes[attribute];
	return value instanceof RichTextData ? value.text : String(value || '');
}

/** Finds letters that have left their text: somebody has split it there, or joined it to another one. */
function findMoved(
	letters: string,
	{ attributeKey }: SelectionEdge,
	was: Blocks,
	now: Blocks,
): SelectionEdge | undefined {
	const former = new Set(flattenBlocks(was));
	for (const block of flattenBlocks(now)) {
		const offset = former.has(block) ? -1 : textOf(block, attributeKey).indexOf(letters);
		if (offset >= 0) {
			return { clientId: block.clientId, attributeKey, offset };
		}
	}
	return undefined;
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
	const [before, after] = [find(was), find(now)];
	const [text, newText] = [textOf(before, attributeKey), textOf(after, attributeKey)];
	const left = after && edge;
	if (offset === undefined || text === newText) {
		return left;
	}
	const most = Math.min(text.length, newText.length);
	let start = 0;
	while (start < most && text[start] === newText[start]) {
		start++;
	}
	if (after && offset <= start) {
		return edge;
	}
	let end = 0;
	while (end < most - start && text.at(-1 - end) === newText.at(-1 - end)) {
		end++;
	}
	const isBehind = offset >= text.length - end;
	const gone = text.slice(start, text.length - end);
	const moved = gone && !(isBehind && end > 0) && findMoved(gone, edge, was, now);
	if (moved) {
		return { ...moved, offset: moved.offset! + offset - start };
	}
	return (
		left && {
			...edge,
			offset: isBehind
				? offset + newText.length - text.length
				: Math.min(offset, newText.length - end),
		}
	);
}
