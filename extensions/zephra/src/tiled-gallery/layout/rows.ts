// Distributes pictures over rows and columns. The results must not change, because stored posts are compared
// with them.
import type { Picture } from '../picture';
import { LAYOUT_COLUMN, type LayoutStyle, MAX_COLUMNS } from './styles';

/** The number of pictures in each column of a row. */
export type Row = readonly number[];

export const sum = (numbers: readonly number[]): number =>
	numbers.reduce((total, each) => total + each, 0);

export const ratioFromImage = ({ width, height }: Picture): number =>
	Number(width) && Number(height) ? Number(width) / Number(height) : 1;

export const imagesToRatios = (images: readonly Picture[]): number[] => images.map(ratioFromImage);

const sideBySide = (count: number): Row => Array<number>(count).fill(1);

/**
 * Distributes the pictures over the columns of one row, so that the columns have about the same sum of
 * ratios.
 */
export function ratiosToColumns(ratios: readonly number[], columnCount: number): Row[] {
	if (ratios.length <= columnCount) {
		return [sideBySide(ratios.length)];
	}
	const target = sum(ratios) / columnCount;
	const row: number[] = [];
	let taken = 0;
	let filled = 0;
	for (let column = 1; column < columnCount; column++) {
		const first = taken;
		while (taken < ratios.length && filled <= column * target) {
			filled += ratios[taken++]!;
		}
		row.push(taken - first);
	}
	return [[...row, ratios.length - taken]];
}

/** The shapes of pictures, by width divided by height: landscape, portrait, medium, short and panorama. */
const SHAPES: Readonly<Record<string, (ratio: number) => boolean>> = {
	L: (ratio) => ratio >= 1 && ratio < 2,
	P: (ratio) => ratio < 1,
	M: (ratio) => ratio >= 0.9 && ratio < 2,
	S: (ratio) => ratio < 1.6,
	X: (ratio) => ratio >= 2,
};

interface Situation {
	/** The ratios of the pictures that are still to be placed. `n` is their number. */
	rest: readonly number[];
	n: number;
	isWide: boolean;
	/** Whether the next pictures have these shapes, each given by its letter in `SHAPES`. */
	next: (shapes: string) => boolean;
	/** Returns the sum of the next `count` ratios. */
	span: (count: number) => number;
	/** Whether the rule's row is different from each of the last `count` rows. */
	isFresh: (count: number) => boolean;
}

/** The possible rows, each with its condition. The first one whose condition holds becomes the next row. */
const RULES: readonly [Row, holds: (now: Situation) => boolean][] = [
	[[2, 1, 2], ({ n, next, isFresh }) => n > 15 && next('LLPLL') && isFresh(5)],
	[[3, 1, 3], ({ n, next, isFresh }) => n > 15 && next('LLLPLLL') && isFresh(5)],
	[[1, 2, 1], ({ n, next, isFresh }) => n !== 5 && next('PLLP') && isFresh(5)],
	[[1, 3], ({ next, isFresh }) => next('PLLL') && isFresh(3)],
	[[3, 1], ({ next, isFresh }) => next('LLLP') && isFresh(3)],
	[[1, 2], ({ next, isFresh }) => next('SMM') && isFresh(3)],
	[
		sideBySide(5),
		({ n, isWide, span, isFresh }) =>
			isWide && (n === 5 || (n > 6 && n !== 10)) && isFresh(1) && span(5) < 5,
	],
	[
		sideBySide(4),
		({ n, span, isFresh }) => (isFresh(1) && n > 5 && span(4) < 3.5) || (n === 4 && span(4) < 7),
	],
	[
		sideBySide(3),
		({ rest, n, isWide, span, isFresh }) =>
			n >= 3 &&
			n !== 4 &&
			n !== 6 &&
			isFresh(3) &&
			(span(3) < 2.5 || (span(3) < 5 && rest[0] === rest[2]) || isWide),
	],
	[[2, 1], ({ next, isFresh }) => next('MMS') && isFresh(3)],
	[[1], ({ next }) => next('X')],
	[[1, 1], ({ n }) => n > 3],
];

/** Returns rows that suit the shapes of the pictures and seldom repeat. */
export function ratiosToMosaicRows(ratios: readonly number[], { isWide = false } = {}): Row[] {
	const rows: Row[] = [];
	for (let taken = 0; taken < ratios.length; taken += sum(rows.at(-1)!)) {
		const rest = ratios.slice(taken);
		const n = rest.length;
		const next = (shapes: string) =>
			n >= shapes.length && shapes.split('').every((shape, index) => SHAPES[shape]!(rest[index]!));
		const span = (count: number) => sum(rest.slice(0, count));
		const rule = RULES.find(([row, holds]) =>
			holds({ rest, n, isWide, next, span, isFresh: (count) => !rows.slice(-count).includes(row) }),
		);
		rows.push(rule?.[0] ?? sideBySide(n));
	}
	return rows;
}

export interface Arrangement {
	align?: string;
	columns: number;
	layoutStyle: LayoutStyle;
}

/** Returns the rows of a mosaic, which is a gallery whose tiles differ in size. */
export const getMosaicRows = (
	images: readonly Picture[],
	{ align, columns, layoutStyle }: Arrangement,
): Row[] =>
	layoutStyle === LAYOUT_COLUMN
		? ratiosToColumns(imagesToRatios(images), columns)
		: ratiosToMosaicRows(imagesToRatios(images), { isWide: align === 'wide' || align === 'full' });

/** Returns rows of equal tiles. If the tiles can't fill all rows, the first row has fewer. */
export function getSquareRows(count: number, columns: number): Row[] {
	const length = Math.max(1, Math.min(Math.floor(columns), MAX_COLUMNS));
	const full = Array<Row>(Math.floor(count / length)).fill(sideBySide(length));
	return count % length > 0 ? [sideBySide(count % length), ...full] : full;
}

/** Distributes the items over the columns of the rows. */
export function deal<Item>(rows: readonly Row[], items: readonly Item[]): Item[][][] {
	let taken = 0;
	return rows.map((row) => row.map((size) => items.slice(taken, (taken += size))));
}
