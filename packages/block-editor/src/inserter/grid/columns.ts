/** On either side of the tiles. */
const MARGIN = 16;
/** An icon of a tile with the room beside it. */
const PITCH = 120;
const MIN_COLUMNS = 3;

export interface Columns {
	count: number;
	/** The width of a tile. */
	maxWidth: number;
	/** The width of its icon's box, where the usual one is too wide. */
	itemWidth?: number;
}

/** How the tiles stand side by side in a sheet of this width. */
export function getColumns(sheetWidth: number): Columns {
	const width = sheetWidth - 2 * MARGIN;
	const fitting = Math.floor(width / PITCH);
	const count = Math.max(MIN_COLUMNS, fitting);
	return {
		count,
		maxWidth: width / count,
		...(fitting < MIN_COLUMNS && { itemWidth: (sheetWidth - 4 * MARGIN) / MIN_COLUMNS }),
	};
}
