import { delimit, getCommentDelimitedContent } from '../grammar/write-delimiters';
import { splitElements } from '../autop/split-elements';
import type { RawBlock } from '../types';

export interface RawBlockOptions {
	/** Whether the block, with all inside it, is written between its delimiters. */
	isCommentDelimited?: boolean;
}

/** Line breaks mean something in these. */
const PREFORMATTED = ['pre', 'textarea', 'script', 'style'];

// Blocks of unknown types each hold the text of all that is inside them, level by level.
const texts = { delimited: new WeakMap<RawBlock, string>(), bare: new WeakMap<RawBlock, string>() };

/** A raw block as it was read, in the usual spelling of the grammar. */
export function serializeRawBlock(
	rawBlock: RawBlock,
	{ isCommentDelimited = true }: RawBlockOptions = {},
): string {
	const written = isCommentDelimited ? texts.delimited : texts.bare;
	let text = written.get(rawBlock);
	if (text === undefined) {
		const content = writeContent(rawBlock, { isCommentDelimited });
		text = isCommentDelimited ? writeDelimiters(rawBlock, content) : content;
		written.set(rawBlock, text);
	}
	return text;
}

function writeDelimiters(rawBlock: RawBlock, content: string): string {
	const { blockName, attrs, rawAttributes } = rawBlock;
	return rawAttributes
		? delimit(blockName!, rawAttributes, content)
		: getCommentDelimitedContent(blockName!, attrs, content);
}

function writeContent({ innerContent = [], innerBlocks = [] }: RawBlock, options: RawBlockOptions) {
	const lines: string[] = [];
	let nextInner = 0;
	for (const piece of innerContent) {
		const text =
			piece === null ? serializeRawBlock(innerBlocks[nextInner++]!, options) : collapse(piece);
		if (text) lines.push(text);
	}
	return lines.join('\n').trim();
}

/** The text without empty lines, and without line breaks at its ends. */
function collapse(html: string): string {
	const text = splitElements(html, PREFORMATTED)
		.map((piece, index) => (index % 2 ? piece : piece.replace(/\n+/g, '\n')))
		.join('');
	return text.slice(text.startsWith('\n') ? 1 : 0, text.endsWith('\n') ? -1 : undefined);
}
