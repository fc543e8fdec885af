import type { BlockAttributeValues } from '../types';

/** What blocks that look alike have in common. */
export interface Likeness {
	/** Whether their attributes are all that has to be kept of their comments. */
	isComplete: boolean;
	/** What else has to; absent until one of them was asked, since that takes its time. */
	undeclared?: BlockAttributeValues;
}

/** What is known of a block because others like it were read before. */
export interface KnownBlock {
	attributes: BlockAttributeValues;
	/** Whether the type is known to save the block just as it was read. */
	isAsSaved: boolean;
	likeness: Likeness;
}
