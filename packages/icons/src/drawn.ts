import { picture } from './picture';
import { box, disc, frame, hole, line, plusSign } from './shapes';

// Alignments: a block between two lines of text, or reaching past their ends.
const text = (left: number, right: number) => line(left, 4, right, 4) + line(left, 20, right, 20);
const fullText = text(4, 20);
const shortText = text(8.5, 15.5);
export const alignNone = picture(() => fullText + frame(3.25, 7.5, 17.5, 9));
export const positionLeft = picture(() => fullText + frame(3.25, 7.5, 9, 9));
export const positionCenter = picture(() => fullText + frame(7.5, 7.5, 9, 9));
export const positionRight = picture(() => fullText + frame(11.75, 7.5, 9, 9));
export const stretchWide = picture(() => shortText + frame(3.25, 7.5, 17.5, 9));
export const stretchFullWidth = picture(() => shortText + box(1.5, 7.5, 21, 9, 0.75));

// Media with text beside it.
const lines = (left: number, right: number) =>
	line(left, 7.25, right, 7.25) + line(left, 12, right, 12) + line(left, 16.75, right, 16.75);
export const pullLeft = picture(() => frame(2, 6.5, 10, 11) + lines(15.25, 21.25));
export const pullRight = picture(() => frame(12, 6.5, 10, 11) + lines(2.75, 8.75));

// Justification: two boxes in a row, and lines for the ends that the boxes are pushed to.
const rail = (x: number) => line(x, 4, x, 20);
const pair = (left: number, right: number) => frame(left, 7.5, 5.5, 9) + frame(right, 7.5, 5.5, 9);
export const justifyLeft = picture(() => rail(3.5) + pair(6.5, 13.75));
export const justifyCenter = picture(() => rail(12) + pair(4, 14.5));
export const justifyRight = picture(() => rail(20.5) + pair(4.75, 12));
export const justifySpaceBetween = picture(() => rail(2.75) + rail(21.25) + pair(5, 13.5));
export const justifyStretch = picture(() => rail(2.75) + rail(21.25) + frame(5.25, 7.5, 13.5, 9));

// Four arrows that start from one point.
const arrow = (dx: number, dy: number) => {
	const [x, y] = [11 + 9.31 * dx, 11 + 9.31 * dy];
	const barb = (side: number) => line(x, y, x - 3 * dx + side * dy, y - 3 * dy + side * dx);
	return line(11, 11, x, y) + barb(3) + barb(-3);
};
export const moveBlocks = picture(() => arrow(0, -1) + arrow(0, 1) + arrow(-1, 0) + arrow(1, 0));

// A page with one of its parts filled in.
const page = frame(3, 3, 18, 18);
export const header = picture(() => page + box(6, 6, 12, 4));
export const footer = picture(() => page + box(6, 14, 12, 4));
export const sidebar = picture(() => page + box(14, 6, 4, 12));
export const column = picture(() => page + box(8.5, 3.5, 7, 17, 0.5));

// Two boxes side by side, and two boxes one above the other.
export const row = picture(() => frame(2, 7.25, 9, 9.5) + frame(13, 7.25, 9, 9.5));
export const stack = picture(() => frame(7.25, 2, 9.5, 9) + frame(7.25, 13, 9.5, 9));

// A plus sign on the side where a block, a row or a column is inserted.
const tableRow = (y: number) =>
	frame(3, y, 18, 9) + line(9, y + 1, 9, y + 8) + line(15, y + 1, 15, y + 8);
const tableColumn = (x: number) =>
	frame(x, 3, 9, 18) + line(x + 1, 9, x + 8, 9) + line(x + 1, 15, x + 8, 15);
export const insertBefore = picture(() => plusSign(12, 5.5) + frame(3, 12, 18, 9));
export const insertAfter = picture(() => frame(3, 3, 18, 9) + plusSign(12, 18.5));
export const tableRowBefore = picture(() => plusSign(12, 5.5) + tableRow(12));
export const tableRowAfter = picture(() => tableRow(3) + plusSign(12, 18.5));
export const tableColumnBefore = picture(() => plusSign(5.5, 12) + tableColumn(12));
export const tableColumnAfter = picture(() => tableColumn(3) + plusSign(18.5, 12));

// The sides of a box. The sides that an icon stands for are solid, the others are faded.
const top = line(8.25, 4.75, 15.75, 4.75);
const right = line(19.25, 8.25, 19.25, 15.75);
const bottom = line(8.25, 19.25, 15.75, 19.25);
const left = line(4.75, 8.25, 4.75, 15.75);
const allSides = top + right + bottom + left;
const sides = (meant: string) => picture({ d: allSides, opacity: 0.25 }, meant);
export const sidesAll = picture(() => allSides);
export const sidesTop = sides(top);
export const sidesRight = sides(right);
export const sidesBottom = sides(bottom);
export const sidesLeft = sides(left);
export const sidesHorizontal = sides(left + right);
export const sidesVertical = sides(top + bottom);

export const button = picture(() => frame(2, 6.5, 20, 11) + line(7.5, 12, 16.5, 12));
export const buttons = picture(
	() => frame(2, 3, 20, 8) + line(8, 7, 16, 7) + frame(2, 13, 20, 8) + line(8, 17, 16, 17),
);
/** A table with a header row. The icon `table` is the plain grid. */
export const blockTable = picture(
	() => page + box(4, 4, 16, 5) + line(12, 9, 12, 20) + line(4, 14.5, 20, 14.5),
);
export const closeSmall = picture(() => line(8, 8, 16, 16) + line(16, 8, 8, 16));
export const cover = picture(
	() => box(2, 4, 20, 16, 3.25) + hole(6.5, 9, 11, 1.5, 0.75) + hole(8.5, 13.5, 7, 1.5, 0.75),
);
/** A framed picture with its landscape, and the edge of a second one behind it. */
export const gallery = picture(
	() =>
		frame(2, 2, 15, 15) +
		line(3.5, 13.5, 7.5, 9.5) +
		line(7.5, 9.5, 11, 13) +
		line(11, 13, 12.5, 11.5) +
		line(12.5, 11.5, 15.5, 14.5) +
		'M19.5 5.5a.75.75 0 0 1 1.5 0V17a4 4 0 0 1-4 4H5.5a.75.75 0 0 1 0-1.5H17a2.5 2.5 0 0 0 2.5-2.5z',
);
/** The logos of two services, drawn here because the icon package has none. */
export const facebook = picture(() => ({
	d: `${box(3, 3, 18, 18, 1.5)}M13.2 21v-7h2.4l.4-2.7h-2.8V9.6c0-.8.4-1.5 1.6-1.5H16V5.8s-1.1-.2-2.1-.2c-2.2 0-3.6 1.3-3.6 3.7v2H7.9V14h2.4v7z`,
	fillRule: 'evenodd',
	clipRule: 'evenodd',
}));
export const instagram = picture(
	() => page + disc(12, 12, 4.5) + hole(9, 9, 6, 6, 3) + disc(16.75, 7.25, 1.1),
);
export const heading = picture(
	() => line(6, 4.5, 6, 19.5) + line(18, 4.5, 18, 19.5) + line(6, 12, 18, 12),
);
export const listItem = picture(
	() => disc(4.25, 9, 1.25) + line(8.5, 9, 20.25, 9) + line(8.5, 14.5, 15, 14.5),
);
export const more = picture(
	() =>
		line(3.75, 5, 20.25, 5) +
		line(3.75, 10, 13, 10) +
		line(3.75, 17, 5.75, 17) +
		line(11, 17, 13, 17) +
		line(18.25, 17, 20.25, 17),
);
/** A page with a folded corner. */
export const pages = picture(
	() =>
		'M6 3h12a3 3 0 0 1 3 3v8.5L14.5 21H6a3 3 0 0 1-3-3V6a3 3 0 0 1 3-3zM6 4.5A1.5 1.5 0 0 0 4.5 6v12A1.5 1.5 0 0 0 6 19.5h7.5v-3a3 3 0 0 1 3-3h3V6A1.5 1.5 0 0 0 18 4.5zM15 18.4 18.4 15h-1.9a1.5 1.5 0 0 0-1.5 1.5z' +
		line(7.75, 8.5, 16.25, 8.5) +
		line(7.75, 12, 11.5, 12),
);
/** Lines of text. */
export const posts = picture(
	() =>
		line(3.75, 5, 20.25, 5) +
		line(3.75, 9.67, 9, 9.67) +
		line(13, 9.67, 20.25, 9.67) +
		line(3.75, 14.33, 13, 14.33) +
		line(17, 14.33, 20.25, 14.33) +
		line(3.75, 19, 12, 19),
);
export const paragraph = picture(
	'M10 4h8.25a.75.75 0 0 1 0 1.5H17v13.75a.75.75 0 0 1-1.5 0V5.5H13v13.75a.75.75 0 0 1-1.5 0V13.5H10A4.75 4.75 0 0 1 10 4z',
);
export const preformatted = picture(
	() => page + line(7, 8, 12, 8) + line(10.5, 12, 17, 12) + line(7, 16, 10, 16),
);
const quotationMark = (x: number) =>
	`M${x} 10a2 2 0 1 0-2.2 2c-.1 1-.6 1.7-1.5 2.3a.65.65 0 0 0 .7 1.1C${x - 1} 14.3 ${x} 12.5 ${x} 10z`;
export const pullquote = picture(
	() => line(3.75, 4, 20.25, 4) + quotationMark(11) + quotationMark(17) + line(3.75, 20, 20.25, 20),
);
export const separator = picture(() => line(2.75, 12, 21.25, 12));
export const shortcode = picture(
	() =>
		line(4.5, 4.75, 4.5, 19.25) +
		line(4.5, 4.75, 8, 4.75) +
		line(4.5, 19.25, 8, 19.25) +
		line(13.5, 8, 10.5, 16) +
		line(19.5, 4.75, 19.5, 19.25) +
		line(16, 4.75, 19.5, 4.75) +
		line(16, 19.25, 19.5, 19.25),
);
/** A disc, one half of it solid and the other an outline. */
export const styles = picture(() => `${disc(12, 12, 8)}M12 5v14a7 7 0 0 0 0-14z`);
/** The logo of the platform. */
export const veltrane = picture(() => ({
	d: `${disc(12, 12, 10)}M6.5 7.5h2.7L12 13.9l2.800-6.400h2.700L13.200 17h-2.400z`,
	fillRule: 'evenodd',
	clipRule: 'evenodd',
}));
