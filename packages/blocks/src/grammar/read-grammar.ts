import type { RawBlock } from '../types';
import { DelimiterReader } from './read-delimiter';

/** Where a piece of the post stands in its text. */
export interface Span {
	start: number;
	end: number;
	/** False for a block that the text leaves open. */
	isClosed: boolean;
}

interface OpenBlock<T> {
	block: RawBlock;
	start: number;
	/** Up to here the text has been taken into the block. */
	takenTo: number;
	inner: T[];
}

/**
 * Reads a post's text by its block comments alone and calls `build` for every block, and for every
 * stretch of HTML outside any block, as soon as it is complete: inner blocks come before the block
 * that holds them, and a nest of any depth needs no recursion. What `build` gives for the top level
 * is returned in the order of the text.
 *
 * Every character ends up in exactly one raw block. A closer closes the innermost open block,
 * whatever name it gives; one that has nothing to close makes the rest of the text HTML outside any
 * block. Blocks that nobody closed each end where the next of them begins, so that a lost closer
 * doesn't put the rest of the post inside one block.
 */
export function readGrammar<T>(
	text: string,
	build: (block: RawBlock, innerBlocks: T[], span: Span) => T | undefined,
): T[] {
	const output: T[] = [];
	const open: OpenBlock<T>[] = [];
	const delimiter = new DelimiterReader(text);
	let at = 0;

	function complete(block: RawBlock, inner: T[], start: number, end: number, isClosed: boolean) {
		const built = build(block, inner, { start, end, isClosed });
		const parent = open[open.length - 1];
		if (parent) {
			takeText(parent, start);
			parent.block.innerBlocks.push(block);
			parent.block.innerContent.push(null);
			parent.takenTo = end;
		}
		if (built !== undefined) (parent ? parent.inner : output).push(built);
	}

	function takeText({ block, takenTo }: OpenBlock<T>, end: number) {
		if (end === takenTo) return;
		const piece = text.slice(takenTo, end);
		block.innerHTML += piece;
		block.innerContent.push(piece);
	}

	function takeFreeform(end: number) {
		if (end === at) return;
		const html = text.slice(at, end);
		const chunk = {
			blockName: null,
			attrs: {},
			innerBlocks: [],
			innerHTML: html,
			innerContent: [html],
		};
		complete(chunk, [], at, end, true);
	}

	while (delimiter.next()) {
		const { start, end, kind } = delimiter;
		if (open.length === 0) {
			if (kind === 'closer') break;
			takeFreeform(start);
		}
		if (kind === 'closer') {
			const closed = open.pop()!;
			takeText(closed, start);
			complete(closed.block, closed.inner, closed.start, end, true);
		} else {
			const block = rawBlock(delimiter);
			if (kind === 'void') complete(block, [], start, end, true);
			else open.push({ block, start, takenTo: end, inner: [] });
		}
		at = end;
	}

	if (open.length === 0) takeFreeform(text.length);
	const unclosed = open.splice(0);
	unclosed.forEach((left, index) => {
		const end = unclosed[index + 1]?.start ?? text.length;
		takeText(left, end);
		complete(left.block, left.inner, left.start, end, false);
	});
	return output;
}

function rawBlock({ name, attributes, attributeText }: DelimiterReader): RawBlock {
	const block: RawBlock = {
		blockName: name,
		attrs: attributes,
		innerBlocks: [],
		innerHTML: '',
		innerContent: [],
	};
	if (!attributes) block.rawAttributes = attributeText;
	return block;
}

/** The raw blocks of a post, and the HTML between them. */
export function parseGrammar(text: string): RawBlock[] {
	return readGrammar<RawBlock>(text, (block) => block);
}
