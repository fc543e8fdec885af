import { attributeTextOf, closerOf, openerOf } from '../grammar/write-delimiters';
import { splitElements } from '../autop/split-elements';
import type { RawBlock } from '../types';

export interface RawBlockOptions {
	/** Whether delimiters are written around the block and around its inner blocks. */
	isCommentDelimited?: boolean;
}

/** The elements in which line breaks have a meaning. */
const PREFORMATTED = ['pre', 'textarea', 'script', 'style'];

/** Writes a raw block with the content that was read, and with delimiters in the usual spelling. */
export function serializeRawBlock(
	rawBlock: RawBlock,
	{ isCommentDelimited = true }: RawBlockOptions = {},
): string {
	const lines: string[] = [];
	// There is no recursion, and the lines are joined only once. So the time doesn't depend on how deeply the
	// blocks are nested.
	const waiting: (RawBlock | string)[] = [rawBlock];
	for (let next = waiting.pop(); next !== undefined; next = waiting.pop()) {
		if (typeof next === 'string') {
			lines.push(next);
			continue;
		}
		const content = contentOf(next);
		const { blockName, attrs, rawAttributes } = next;
		// HTML outside any block has no name, and so no delimiters.
		if (isCommentDelimited && blockName !== null) {
			lines.push(openerOf(blockName, rawAttributes || attributeTextOf(attrs), !content.length));
			if (content.length) waiting.push(closerOf(blockName));
		}
		while (content.length) waiting.push(content.pop()!);
	}
	return lines.join('\n');
}

/** Returns a block's pieces of text and its inner blocks, without white space at both ends. */
function contentOf({ innerContent = [], innerBlocks = [] }: RawBlock): (RawBlock | string)[] {
	let nextInner = 0;
	const pieces = innerContent.map((piece, index) => {
		if (piece === null) return innerBlocks[nextInner++]!;
		const text = index === 0 ? piece.trimStart() : piece;
		return collapse(index === innerContent.length - 1 ? text.trimEnd() : text);
	});
	return pieces.filter(Boolean);
}

/** Returns the text without empty lines, and without line breaks at its ends. */
function collapse(html: string): string {
	const text = html.includes('\n\n')
		? splitElements(html, PREFORMATTED)
				.map((piece, index) => (index % 2 ? piece : piece.replace(/\n+/g, '\n')))
				.join('')
		: html;
	return text.slice(text.startsWith('\n') ? 1 : 0, text.endsWith('\n') ? -1 : undefined);
}
