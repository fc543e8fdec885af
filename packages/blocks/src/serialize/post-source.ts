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

/*
 * The way from a block to its post. The list of issues is the one thing that all valid blocks of a
 * post can share, so no block has to carry something that copies would take along. A weak map from
 * those lists would keep closed posts in memory for longer.
 */
const SOURCE = Symbol('source');

type Issues = ValidationIssue[] & { readonly [SOURCE]?: PostSource };

/** The text of a post, with the places of those blocks that are still written like that. */
export class PostSource {
	/** For every block of the post in which nothing is wrong. */
	readonly noIssues: ValidationIssue[] = [];
	private readonly kept: Block[] = [];
	private readonly places: Place[] = [];
	/** Blocks that are written in another form than they were read in, and those around them. */
	private readonly outdated = new Set<Block>();
	/** Made when a block is looked for first: a post that nobody changes is written without. */
	private placeOf: WeakMap<Block, Place> | undefined;
	private blocks: readonly Block[] = [];

	constructor(readonly text: string) {
		this.mark(this.noIssues);
	}

	private mark(issues: Issues): void {
		Object.defineProperty(issues, SOURCE, { value: this });
	}

	keep(block: Block, place: Place): void {
		this.kept.push(block);
		this.places.push(place);
		this.placeOf?.set(block, place);
		this.own(block);
	}

	/** Takes note of a block that was brought up to date, or holds one: it is written anew. */
	leave(block: Block): void {
		this.outdated.add(block);
		this.own(block);
	}

	private own({ validationIssues }: Block): void {
		if (validationIssues && validationIssues !== this.noIssues) this.mark(validationIssues);
	}

	/** Takes note of a block that says just what another one does, for as long as somebody has it. */
	copy(block: Block, copy: Block): void {
		const place = this.find(block);
		if (place) this.placeOf?.set(copy, place);
	}

	private find(block: Block): Place | undefined {
		this.placeOf ??= new WeakMap(this.kept.map((kept, index) => [kept, this.places[index]!]));
		return this.placeOf.get(block);
	}

	/** All blocks as they were read. */
	get all(): Block[] {
		return [...this.kept, ...this.outdated];
	}

	/** Whether none of these is written anew. */
	hasAll(blocks: readonly Block[]): boolean {
		return this.outdated.size === 0 || !blocks.some((block) => this.outdated.has(block));
	}

	/** Takes the post's blocks when all has been read. */
	complete(blocks: readonly Block[]): void {
		if (this.hasAll(blocks)) this.blocks = blocks.slice();
	}

	/** Whether the text is that of these blocks: none was changed, added or moved, or is written anew. */
	isWhole(blocks: readonly Block[]): boolean {
		return (
			blocks.length === this.blocks.length &&
			blocks.every((block, index) => block === this.blocks[index])
		);
	}

	textOf(block: Block, isInnerBlock: boolean): string | undefined {
		const place = this.find(block);
		// HTML that stood outside any block can't stand inside one without delimiters.
		if (!place || (isInnerBlock && !place.isDelimited)) return undefined;
		return this.text.slice(place.start, place.end).trim() + place.closer;
	}
}

const sourceOf = (block: Block | undefined): PostSource | undefined =>
	(block?.validationIssues as Issues | undefined)?.[SOURCE];

/** The text that the block was read from, as long as it is the same block. */
export const sourceOfBlock = (block: Block, isInnerBlock: boolean): string | undefined =>
	sourceOf(block)?.textOf(block, isInnerBlock);

/** Has a copy written as the block was read, as long as it is the same copy. */
export const keepTextOfBlock = (block: Block, copy: Block): void =>
	sourceOf(block)?.copy(block, copy);

/** What a block's post was read as, also for a copy; the block itself where that isn't known, nothing for a new one. */
export const blocksReadWith = (block: Block): readonly Block[] =>
	sourceOf(block)?.all ?? (block.originalContent === undefined ? [] : [block]);

/** The texts of posts with blocks that were read from others. */
const texts = new WeakMap<readonly Block[], string>();

/** Notes the text of a post that holds more than its blocks tell, such as white space between them. */
export const keepTextOfPost = (blocks: readonly Block[], text: string): void =>
	void texts.set(blocks, text);

/** The text of the post that consists of just these blocks, with the white space between them. */
export function sourceOfPost(blocks: readonly Block[]): string | undefined {
	const source = sourceOf(blocks[0]);
	return texts.get(blocks) ?? (source?.isWhole(blocks) ? source.text : undefined);
}
