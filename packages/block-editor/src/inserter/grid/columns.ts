/** On either side of the tiles. */
const MARGIN = 16;
/** An icon of a tile with the room beside it. */
const PITCH = 120;

/** Names in larger text need wider tiles. */
const LARGE_TEXT = 1.3;

export interface Columns {
	count: number;
	/** The width of a tile. */
	maxWidth: number;
	/** The width of its icon's box, where the usual one is too wide. */
	itemWidth?: number;
}

/** How the tiles stand side by side in a sheet of this width, with text so many times as large as usual. */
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

/** How wide a letter is on average, in font sizes. */
const LETTER = 0.55;

/** Words of scripts that part words with spaces; others may break anywhere. */
const WORDS = /[\p{Lu}\p{Ll}\p{M}]+/gu;

/** The largest font size up to `fontSize` in which no word of a name has to break. */
export function fitWords(name: string, width: number, fontSize: number): number {
	const fitting = width / (LETTER * fontSize);
	if (name.length <= fitting) {
		return fontSize;
	}
	const longest = Math.max(0, ...(name.match(WORDS) ?? []).map((word) => word.length));
	return fontSize * Math.min(1, fitting / longest);
}
