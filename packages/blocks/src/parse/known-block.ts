import type { BlockAttributeValues } from '../types';

/** What blocks that look alike have in common. */
export interface Likeness {
	/** Whether their attributes are all that has to be kept of their comments. */
	isComplete: boolean;
	/** What else has to; absent until one of them was asked, since that takes its time. */
	undeclared?: BlockAttributeValues;
}

/** What the reader of its type says of a block. */
export interface KnownBlock {
	attributes: BlockAttributeValues;
	/** Whether the type is known to save the block just as it was read. */
	isAsSaved: boolean;
	likeness: Likeness;
}
