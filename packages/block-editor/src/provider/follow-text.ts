import type { Block } from '@veltrane/blocks';
import { RichTextData } from '@veltrane/rich-text';
import type { SelectionEdge } from '../store/state/types';

function textOf(block: Block | null | undefined, attribute: string | undefined): string {
	const value: unknown = attribute && block?.attributes[attribute];
	return value instanceof RichTextData ? value.text : String(value || '');
}

/** The place in a text that somebody else has changed: it goes along with the letters around it. */
export function followText(
	edge: SelectionEdge,
	before: Block | null | undefined,
	after: Block | null | undefined,
): SelectionEdge {
	const { attributeKey, offset } = edge;
	const [was, now] = [textOf(before, attributeKey), textOf(after, attributeKey)];
	if (offset === undefined || !before || was === now) {
		return edge;
	}
	const most = Math.min(was.length, now.length);
	let start = 0;
	while (start < most && was[start] === now[start]) {
		start++;
	}
	if (offset <= start) {
		return edge;
	}
	let end = 0;
	while (end < most - start && was.at(-1 - end) === now.at(-1 - end)) {
		end++;
	}
	const isBehind = offset >= was.length - end;
	return {
		...edge,
		offset: isBehind ? offset + now.length - was.length : Math.min(offset, now.length - end),
	};
}
