export interface PlaceInList {
	/** The item's position in the list, from 0. */
	index: number;
	/** The number of items in the list. */
	count: number;
	start?: number;
	reversed?: boolean;
}

/**
 * Returns the number of an item. A list whose start is missing or 0 begins at 1. A reversed list ends with
 * its start.
 */
export const listItemNumber = ({ index, count, start, reversed }: PlaceInList): number =>
	(start || 1) + (reversed ? count - 1 - index : index);
