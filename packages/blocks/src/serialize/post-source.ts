import type { Block, ValidationIssue } from '../types';

/** Where the text of a block stands in its post. */
export interface Place {
	start: number;
	end: number;
	/** Whether it has delimiters of its own. */
	isDelimited: boolean;
	/** What the text lacks at the block's end. */
	closer: string;
}

// The way from a block to its post. The list of issues is the one thing that all valid blocks of a
// post can share, so no block has to carry something that copies would take along.
const sources = new WeakMap<readonly ValidationIssue[], PostSource>();

/** The text of a post, with the places of those blocks that it still says all about. */
export class PostSource {
	/** For every block of the post in which nothing is wrong. */
	readonly noIssues: ValidationIssue[] = [];
	private readonly places = new Map<Block, Place>();
	private blocks: readonly Block[] = [];

	constructor(readonly text: string) {
		sources.set(this.noIssues, this);
	}

	keep(block: Block, place: Place): void {
		this.places.set(block, place);
		const { validationIssues } = block;
		if (validationIssues && validationIssues !== this.noIssues) sources.set(validationIssues, this);
	}

	/** Takes the post's blocks when all has been read. */
	complete(blocks: readonly Block[]): void {
		if (this.hasAll(blocks)) this.blocks = blocks.slice();
	}

	hasAll(blocks: readonly Block[]): boolean {
		return blocks.every((block) => this.places.has(block));
	}

	/** Whether these are the post's blocks, none changed, added or moved. */
	isWhole(blocks: readonly Block[]): boolean {
		return (
			blocks.length === this.blocks.length &&
			blocks.every((block, index) => block === this.blocks[index])
		);
	}

	textOf(block: Block, isInnerBlock: boolean): string | undefined {
		const place = this.places.get(block);
		// HTML that stood outside any block can't stand inside one without delimiters.
		if (!place || (isInnerBlock && !place.isDelimited)) return undefined;
		return this.text.slice(place.start, place.end).trim() + place.closer;
	}
}

const sourceOf = (block: Block | undefined): PostSource | undefined =>
	block?.validationIssues && sources.get(block.validationIssues);

/** The text that the block was read from, as long as it is the same block. */
export const sourceOfBlock = (block: Block, isInnerBlock: boolean): string | undefined =>
	sourceOf(block)?.textOf(block, isInnerBlock);

/** The text of the post that consists of just these blocks, with the white space between them. */
export function sourceOfPost(blocks: readonly Block[]): string | undefined {
	const source = sourceOf(blocks[0]);
	return source?.isWhole(blocks) ? source.text : undefined;
}
