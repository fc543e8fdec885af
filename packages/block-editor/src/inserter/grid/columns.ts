/** The space to the left and to the right of the tiles, in points. */
const MARGIN = 16;
/** The usual width of a tile: its icon and the space around that. */
const PITCH = 120;

/** From this text scale on, tiles become wider, so that names have enough space. */
const LARGE_TEXT = 1.3;

export interface Columns {
	count: number;
	/** The width of a tile. */
	maxWidth: number;
	/** The width of the box around a tile's icon, if the default one is too wide for the tile. */
	itemWidth?: number;
}

/**
 * Computes the columns of tiles for a sheet of this width. `textScale` is the text size that the user chose
 * on the phone, relative to the default.
 */
export function getColumns(sheetWidth: number, textScale: number): Columns {
	const width = sheetWidth - 2 * MARGIN;
	const growth = Math.max(1, textScale / LARGE_TEXT);
	const count = Math.max(growth > 1 ? 2 : 3, Math.floor(width / (PITCH * growth)));
	const maxWidth = width / count;
	return {
		count,
		maxWidth,
		...(maxWidth < PITCH && { itemWidth: (sheetWidth - 4 * MARGIN) / count }),
	};
}

/** The average width of a letter, relative to the font size. */
const LETTER = 0.55;

/** Matches words in scripts that separate words by spaces. Text in other scripts can wrap anywhere. */
const WORDS = /[\p{Lu}\p{Ll}\p{M}]+/gu;

/** Returns the largest font size up to `fontSize` at which each word of the name fits on a line. */
export function fitWords(name: string, width: number, fontSize: number): number {
	const fitting = width / (LETTER * fontSize);
	if (name.length <= fitting) {
		return fontSize;
	}
	const longest = Math.max(0, ...(name.match(WORDS) ?? []).map((word) => word.length));
	return fontSize * Math.min(1, fitting / longest);
}
