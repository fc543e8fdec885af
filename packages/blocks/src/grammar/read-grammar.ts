import type { RawBlock } from '../types';
import { DelimiterReader } from './read-delimiter';

/** What is made of a post's pieces. Each is handed over as soon as it is complete. */
export interface PostBuilder<T> {
	/**
	 * A block, with what was made of its inner blocks and its place in the text. `isClosed` is false
	 * for a block that the text leaves open; `commentText` is its attributes as they are written.
	 */
	block(
		rawBlock: RawBlock,
		innerBlocks: T[],
		start: number,
		end: number,
		isClosed: boolean,
		commentText: string,
	): T | undefined;
	/** HTML outside any block. */
	freeform(html: string, start: number, end: number): T | undefined;
}

/** A block that waits for its end. */
interface OpenBlock<T> {
	rawBlock: RawBlock;
	commentText: string;
	start: number;
	/** Up to here the text has been taken into the block. */
	takenTo: number;
	innerBlocks: T[];
}

/**
 * Reads a post's text by its block comments alone. Inner blocks are handed over before the block that
 * holds them, so a nest of any depth needs no recursion. What is made of the top level is returned in
 * the order of the text.
 *
 * Every character ends up in exactly one piece. A closer closes the innermost open block, whatever
 * name it gives; one that has nothing to close makes the rest of the text HTML outside any block.
 * Blocks that nobody closed each end where the next of them begins, so that a lost closer doesn't put
 * the rest of the post inside one block.
 */
export function readGrammar<T>(text: string, builder: PostBuilder<T>): T[] {
	const output: T[] = [];
	const open: OpenBlock<T>[] = [];
	const delimiter = new DelimiterReader(text);
	let at = 0;

	function takeText({ rawBlock, takenTo }: OpenBlock<T>, end: number) {
		if (end === takenTo) return;
		const piece = text.slice(takenTo, end);
		rawBlock.innerHTML += piece;
		// Lists that grow make room for many; most blocks have just one piece.
		if (rawBlock.innerContent.length === 0) rawBlock.innerContent = [piece];
		else rawBlock.innerContent.push(piece);
	}

	function takeFreeform(end: number) {
		if (end === at) return;
		const built = builder.freeform(text.slice(at, end), at, end);
		if (built !== undefined) output.push(built);
	}

	/** Puts a complete block in its place. */
	function add(
		{ rawBlock, commentText, start, innerBlocks }: OpenBlock<T>,
		end: number,
		isClosed: boolean,
	) {
		const built = builder.block(rawBlock, innerBlocks, start, end, isClosed, commentText);
		const parent = open[open.length - 1];
		if (parent) {
			takeText(parent, start);
			parent.rawBlock.innerBlocks.push(rawBlock);
			parent.rawBlock.innerContent.push(null);
			parent.takenTo = end;
		}
		if (built !== undefined) (parent ? parent.innerBlocks : output).push(built);
	}

	while (delimiter.next()) {
		const { start, end, kind } = delimiter;
		if (open.length === 0) {
			if (kind === 'closer') break;
			takeFreeform(start);
		}
		if (kind === 'closer') {
			const block = open.pop()!;
			takeText(block, start);
			add(block, end, true);
		} else {
			const { attributeText: commentText } = delimiter;
			const block = {
				rawBlock: createRawBlock(delimiter),
				commentText,
				start,
				takenTo: end,
				innerBlocks: [],
			};
			if (kind === 'void') add(block, end, true);
			else open.push(block);
		}
		at = end;
	}

	if (open.length === 0) takeFreeform(text.length);
	const unclosed = open.splice(0);
	unclosed.forEach((block, index) => {
		const end = unclosed[index + 1]?.start ?? text.length;
		takeText(block, end);
		add(block, end, false);
	});
	return output;
}

function createRawBlock({ name, attributes, attributeText }: DelimiterReader): RawBlock {
	const rawBlock: RawBlock = {
		blockName: name,
		attrs: attributes === undefined ? {} : attributes,
		innerBlocks: [],
		innerHTML: '',
		innerContent: [],
	};
	if (attributes === null) rawBlock.rawAttributes = attributeText;
	return rawBlock;
}

/** HTML outside any block, in the form of a raw block. */
export const createFreeform = (html: string): RawBlock => ({
	blockName: null,
	attrs: {},
	innerBlocks: [],
	innerHTML: html,
	innerContent: [html],
});

/** The raw blocks of a post, and the HTML between them. */
export const parseGrammar = (text: string): RawBlock[] =>
	readGrammar<RawBlock>(text, { block: (rawBlock) => rawBlock, freeform: createFreeform });
