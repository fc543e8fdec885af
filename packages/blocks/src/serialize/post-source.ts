import type { Block, ValidationIssue } from '../types';

/** The position of a block's text in its post. */
export interface Place {
	start: number;
	end: number;
	/** Whether the block has delimiters of its own in the post. */
	isDelimited: boolean;
	/** The closer to be added if the post has none for the block, or else an empty string. */
	closer: string;
}

/*
 * Under this key, the `validationIssues` of a block refer to the `PostSource` of the block's post. All valid
 * blocks of a post share one list of issues, so no block needs an additional property, which copies of the
 * block would have too. A weak map from these lists to their posts would keep closed posts in memory for
 * longer.
 */
const SOURCE = Symbol('source');

type Issues = ValidationIssue[] & { readonly [SOURCE]?: PostSource };

/** The text of a post, with the positions of those blocks that are still saved as they stand there. */
export class PostSource {
	/** The list of issues that all valid blocks of the post share. */
	readonly noIssues: ValidationIssue[] = [];
	private readonly kept: Block[] = [];
	private readonly places: Place[] = [];
	/** The blocks that will be saved in another form than they were read in, and the blocks around them. */
	private readonly outdated = new Set<Block>();
	/** Created when a block is looked up for the first time. A post without changes is saved without it. */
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

	/** Notes that a block has to be saved anew, as it or a block inside it was converted to its present form. */
	leave(block: Block): void {
		this.outdated.add(block);
		this.own(block);
	}

	private own({ validationIssues }: Block): void {
		if (validationIssues && validationIssues !== this.noIssues) this.mark(validationIssues);
	}

	/** Notes that a copy has the same text as the block. The note lasts as long as the copy. */
	copy(block: Block, copy: Block): void {
		const place = this.find(block);
		if (place) this.placeOf?.set(copy, place);
	}

	private find(block: Block): Place | undefined {
		this.placeOf ??= new WeakMap(this.kept.map((kept, index) => [kept, this.places[index]!]));
		return this.placeOf.get(block);
	}

	/** All blocks of the post as they were read. */
	get all(): Block[] {
		return [...this.kept, ...this.outdated];
	}

	/** Whether all of these blocks can be saved as they stand in the text. */
	hasAll(blocks: readonly Block[]): boolean {
		return this.outdated.size === 0 || !blocks.some((block) => this.outdated.has(block));
	}

	/**
	 * Stores the post's top-level blocks once the whole post was read, unless one of them has to be saved
	 * anew.
	 */
	complete(blocks: readonly Block[]): void {
		if (this.hasAll(blocks)) this.blocks = blocks.slice();
	}

	/**
	 * Whether the text belongs to exactly these blocks: none was changed, added or moved, and none has to be
	 * saved anew.
	 */
	isWhole(blocks: readonly Block[]): boolean {
		return (
			blocks.length === this.blocks.length &&
			blocks.every((block, index) => block === this.blocks[index])
		);
	}

	textOf(block: Block, isInnerBlock: boolean): string | undefined {
		const place = this.find(block);
		// HTML from outside any block has no delimiters in the post, but needs them as an inner block. So its
		// text can't be copied then.
		if (!place || (isInnerBlock && !place.isDelimited)) return undefined;
		return this.text.slice(place.start, place.end).trim() + place.closer;
	}
}

const sourceOf = (block: Block | undefined): PostSource | undefined =>
	(block?.validationIssues as Issues | undefined)?.[SOURCE];

/**
 * Returns the text that the block was read from. Returns undefined for a block that was changed, as that is a
 * new object.
 */
export const sourceOfBlock = (block: Block, isInnerBlock: boolean): string | undefined =>
	sourceOf(block)?.textOf(block, isInnerBlock);

/** Makes sure that a copy is saved with the text that its original was read from, until the copy is changed. */
export const keepTextOfBlock = (block: Block, copy: Block): void =>
	sourceOf(block)?.copy(block, copy);

/**
 * Returns all blocks that were read from the same post as the block or its original. If the post isn't known,
 * returns the block itself, and for a new block nothing.
 */
export const blocksReadWith = (block: Block): readonly Block[] =>
	sourceOf(block)?.all ?? (block.originalContent === undefined ? [] : [block]);

/** The texts of posts whose blocks weren't all read from one text. */
const texts = new WeakMap<readonly Block[], string>();

/** Stores the text of a post that contains more than its blocks, such as white space between them. */
export const keepTextOfPost = (blocks: readonly Block[], text: string): void =>
	void texts.set(blocks, text);

/** Returns the text of the post that consists of exactly these blocks, with the white space between them. */
export function sourceOfPost(blocks: readonly Block[]): string | undefined {
	const source = sourceOf(blocks[0]);
	return texts.get(blocks) ?? (source?.isWhole(blocks) ? source.text : undefined);
}
