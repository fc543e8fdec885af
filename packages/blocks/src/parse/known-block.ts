import type { BlockAttributeValues } from '../types';

/** What is known about all blocks that have the same markup apart from their content. */
export interface Likeness {
	/** Whether the attributes of these blocks contain everything that is in their comment. */
	isComplete: boolean;
	/**
	 * The attributes in the comment that the block type doesn't declare. Undefined until one of these blocks
	 * was searched for them, because the search is slow.
	 */
	undeclared?: BlockAttributeValues;
}

/** What a reader finds out about a block from its markup. */
export interface KnownBlock {
	attributes: BlockAttributeValues;
	/**
	 * Whether it's certain that the block type saves the block exactly as it was read. If not, the block has
	 * to be validated.
	 */
	isAsSaved: boolean;
	likeness: Likeness;
}
