import type { Block } from '../types';

interface Source {
	post: string;
	start: number;
	end: number;
	/** Whether the text stands between the block's delimiters. */
	isDelimited: boolean;
}

const blockSources = new WeakMap<Block, Source>();
const postSources = new WeakMap<readonly Block[], { post: string; blocks: readonly Block[] }>();

/** Notes where the text stands that a block was read from, and that still says all about the block. */
export function keepBlockSource(block: Block, source: Source): void {
	blockSources.set(block, source);
}

export const hasSource = (block: Block): boolean => blockSources.has(block);

/** The text that the block was read from, as long as it is the same block. */
export function sourceOfBlock(block: Block, isInnerBlock: boolean): string | undefined {
	const source = blockSources.get(block);
	// HTML that stood outside any block can't stand inside one without delimiters.
	if (!source || (isInnerBlock && !source.isDelimited)) return undefined;
	return source.post.slice(source.start, source.end).trim();
}

/** Notes the text of a whole post. */
export function keepPostSource(blocks: readonly Block[], post: string): void {
	postSources.set(blocks, { post, blocks: blocks.slice() });
}

/** The post's text, with the white space between its blocks, as long as the list holds the same blocks. */
export function sourceOfPost(blocks: readonly Block[]): string | undefined {
	const source = postSources.get(blocks);
	const isSame =
		source?.blocks.length === blocks.length &&
		blocks.every((block, index) => block === source.blocks[index]);
	return isSame ? source.post : undefined;
}
