import type { RawBlock } from '../types';
import { countOpened, findUnpaired } from './lost-closers';
import { DelimiterReader } from './read-delimiter';

/** The position of a block in the post's text. */
export interface Finding {
	start: number;
	end: number;
	/** False if the text has no closer for the block. */
	isClosed: boolean;
	/** The block's attributes as they are written in its comment. */
	commentText: string;
}

/** Builds a `T` of each piece of a post. Each piece is passed as soon as it is complete. */
export interface PostBuilder<T> {
	/** Builds a block. `innerBlocks` is what was built of its inner blocks. */
	block(rawBlock: RawBlock, innerBlocks: T[], finding: Finding): T | undefined;
	/** Builds a `T` of HTML outside any block. */
	freeform(html: string, start: number, end: number): T | undefined;
	/** Whether the `T` of a block with this name contains the text of everything inside the block. */
	holdsText?(name: string): boolean;
}

/**
 * How many nested blocks may each hold the text of everything inside them. Nothing is built of the blocks
 * further inside, as memory use would grow with the square of the post's length.
 */
const MOST_HOLDERS = 4;

/** A block whose end hasn't been read yet. */
interface OpenBlock<T> extends Finding {
	rawBlock: RawBlock;
	/** The position up to which the post's text has been added to the block. */
	takenTo: number;
	innerBlocks: T[];
	/** How many of the blocks around this block hold its text. */
	holders: number;
	/** The value of `holders` for the inner blocks, counted when the first of them is read. */
	innerHolders: number | undefined;
	/** How many elements are open in the block's HTML. Counted only if the block has no closer. */
	openElements: number;
}

/**
 * Reads a post's text by its block comments. Inner blocks are passed to the builder before the block that
 * contains them, so nesting of any depth needs no recursion. Returns what was built of the top level, in the
 * order of the text.
 *
 * Every character ends up in exactly one piece. A closer closes the innermost open block, whatever name the
 * closer has. If no block is open, the closer and the rest of the text become HTML outside any block. A lost
 * closer doesn't put the rest of the post inside one block: a text that leaves blocks open is read again, and
 * then blocks without a closer of their name end where their markup does.
 */
export const readGrammar = <T>(text: string, builder: PostBuilder<T>): T[] =>
	read(text, builder) ?? read(text, builder, findUnpaired(text))!;

/** Returns undefined if the text leaves blocks open, unless `unpaired` says which delimiters have no partner. */
function read<T>(
	text: string,
	builder: PostBuilder<T>,
	unpaired?: ReadonlySet<number>,
): T[] | undefined {
	const output: T[] = [];
	const open: OpenBlock<T>[] = [];
	const delimiter = new DelimiterReader(text);
	let at = 0;

	function takeText({ rawBlock, takenTo }: OpenBlock<T>, end: number) {
		if (end === takenTo) return;
		const piece = text.slice(takenTo, end);
		rawBlock.innerHTML += piece;
		// Most blocks have just one piece, for which a new array takes less memory than one that grows by
		// `push`.
		if (rawBlock.innerContent.length === 0) rawBlock.innerContent = [piece];
		else rawBlock.innerContent.push(piece);
	}

	const countHolders = ({ holders, rawBlock }: OpenBlock<T>) =>
		holders + (builder.holdsText?.(rawBlock.blockName!) ? 1 : 0);

	function takeFreeform(end: number) {
		if (end === at) return;
		const built = builder.freeform(text.slice(at, end), at, end);
		if (built !== undefined) output.push(built);
	}

	/** Builds a complete block, and adds it to its parent or to the output. */
	function add(block: OpenBlock<T>, end: number) {
		const { rawBlock } = block;
		const parent = open[open.length - 1];
		block.end = end;
		const isBuilt = !parent || block.holders < MOST_HOLDERS;
		const built = isBuilt ? builder.block(rawBlock, block.innerBlocks, block) : undefined;
		if (parent) {
			takeText(parent, block.start);
			parent.rawBlock.innerBlocks.push(rawBlock);
			parent.rawBlock.innerContent.push(null);
			parent.takenTo = end;
		}
		if (built !== undefined) (parent ? parent.innerBlocks : output).push(built);
	}

	function cut(block: OpenBlock<T>, end: number) {
		takeText(block, end);
		block.isClosed = false;
		add(block, end);
		at = end;
	}

	/** Ends the open blocks that have no closer and can't contain the next delimiter. */
	function cutBefore({ start, kind }: DelimiterReader, lone: ReadonlySet<number>) {
		while (open.length > 0) {
			const block = open[open.length - 1]!;
			if (!lone.has(block.start)) return;
			block.openElements += countOpened(text.slice(block.takenTo, start));
			if (kind === 'closer' ? lone.has(start) : block.openElements > 0) return;
			cut(open.pop()!, start);
		}
	}

	while (delimiter.next()) {
		const { start, end, kind } = delimiter;
		if (unpaired) cutBefore(delimiter, unpaired);
		const parent = open[open.length - 1];
		if (!parent) {
			if (kind === 'closer') break;
			takeFreeform(start);
		}
		if (kind === 'closer') {
			takeText(parent!, start);
			add(open.pop()!, end);
		} else {
			const block = {
				rawBlock: createRawBlock(delimiter),
				commentText: delimiter.attributeText,
				start,
				end,
				isClosed: true,
				takenTo: end,
				innerBlocks: [],
				holders: parent ? (parent.innerHolders ??= countHolders(parent)) : 0,
				innerHolders: undefined,
				openElements: 0,
			};
			if (kind === 'void') add(block, end);
			else open.push(block);
		}
		at = end;
	}

	if (open.length === 0) takeFreeform(text.length);
	else if (!unpaired) return undefined;
	// Each block that is still open ends where the next one of them begins.
	const unclosed = open.splice(0);
	unclosed.forEach((block, index) => cut(block, unclosed[index + 1]?.start ?? text.length));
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

/** Returns HTML outside any block in the form of a raw block. */
export const createFreeform = (html: string): RawBlock => ({
	blockName: null,
	attrs: {},
	innerBlocks: [],
	innerHTML: html,
	innerContent: [html],
});

/** Returns the raw blocks of a post, and the HTML between them. */
export const parseGrammar = (text: string): RawBlock[] =>
	readGrammar<RawBlock>(text, { block: (rawBlock) => rawBlock, freeform: createFreeform });
