import type { BlockAttributeValues } from '../types';

/** What is known of a block because others like it were read before. */
export interface KnownBlock {
	attributes: BlockAttributeValues;
	/** Whether the type is known to save the block just as it was read. */
	isAsSaved: boolean;
	/** Whether its attributes are all that its comment holds. */
	isComplete: boolean;
}
