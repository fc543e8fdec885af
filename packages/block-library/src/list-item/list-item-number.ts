export interface PlaceInList {
	/** From 0. */
	index: number;
	/** How many items the list has. */
	count: number;
	start?: number;
	reversed?: boolean;
}

/** The number of an item. A list without a start, or with 0, begins at 1; a reversed one ends there. */
export const listItemNumber = ({ index, count, start, reversed }: PlaceInList): number =>
	(start || 1) + (reversed ? count - 1 - index : index);
