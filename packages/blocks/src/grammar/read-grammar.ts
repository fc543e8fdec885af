import type { RawBlock } from '../types';
import { countOpened, findUnpaired } from './lost-closers';
import { DelimiterReader } from './read-delimiter';

/** Where a block was found in the text. */
export interface Finding {
	start: number;
	end: number;
	/** False for a block that the text leaves open. */
	isClosed: boolean;
	/** Its attributes as they are written. */
	commentText: string;
}

/** What is made of a post's pieces. Each is handed over as soon as it is complete. */
export interface PostBuilder<T> {
	/** A block, with what was made of its inner blocks. */
	block(rawBlock: RawBlock, innerBlocks: T[], finding: Finding): T | undefined;
	/** HTML outside any block. */
	freeform(html: string, start: number, end: number): T | undefined;
	/** Whether what is made of such a block holds the text of all that is inside it. */
	holdsText?(name: string): boolean;
}

/**
 * So many blocks in each other may each hold the text of all inside them. Nothing is made of what lies
 * deeper, or a post would take the square of its length in memory.
 */
const MOST_HOLDERS = 4;

/** A block that waits for its end. */
interface OpenBlock<T> extends Finding {
	rawBlock: RawBlock;
	/** Up to here the text has been taken into the block. */
	takenTo: number;
	innerBlocks: T[];
	/** How many of the blocks around it hold its text. */
	holders: number;
	/** The same for the blocks inside it, once there is one. */
	innerHolders: number | undefined;
	/** Of a block that lacks its closer: how many of its elements are open. */
	openElements: number;
}

/**
 * Reads a post's text by its block comments. Inner blocks are handed over before the block that holds
 * them, so a nest of any depth needs no recursion. What is made of the top level is returned in the
 * order of the text.
 *
 * Every character ends up in exactly one piece. A closer closes the innermost open block, whatever
 * name it gives; one that has nothing to close makes the rest of the text HTML outside any block.
 * A lost closer doesn't put the rest of the post inside one block: a text that leaves blocks open is
 * read again, and then those without a closer of their name end where their markup does.
 */
export const readGrammar = <T>(text: string, builder: PostBuilder<T>): T[] =>
	read(text, builder) ?? read(text, builder, findUnpaired(text))!;

/** Gives up on a text that leaves blocks open, unless it is told which delimiters lack their partner. */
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
		// Lists that grow make room for many; most blocks have just one piece.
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

	/** Puts a complete block in its place. */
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

	/** Ends the blocks without a closer that can't hold the delimiter which comes next. */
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
	// Those that are open still each end where the next of them begins.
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
