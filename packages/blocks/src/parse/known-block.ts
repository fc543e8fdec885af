import type { BlockAttributeValues } from '../types';

/** What blocks that look alike have in common. */
export interface Likeness {
	/** Whether the attributes of such a block hold all that its comment says. */
	isComplete: boolean;
	/** What else the comment says. Absent until one such block was searched for it, since that takes its time. */
	undeclared?: BlockAttributeValues;
}

/** What a reader finds out about a block. */
export interface KnownBlock {
	attributes: BlockAttributeValues;
	/** Whether the type is sure to save the block just as it was read. If not, the block has to be validated. */
	isAsSaved: boolean;
	likeness: Likeness;
}
