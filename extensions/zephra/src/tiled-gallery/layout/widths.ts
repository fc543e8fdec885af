// Calculates the column widths with which all columns of a row end at the same height.
import type { Picture } from '../picture';
import { type Row, deal, imagesToRatios, sum } from './rows';

const GUTTER_WIDTH = 4;

/** The width, in pixels, for which rows are laid out if there is no page to measure. */
const NOMINAL_WIDTH = 1000;

/** The widths of the columns in each row, in per cent of the row. */
export type ColumnWidths = readonly (readonly (string | number)[])[];

/** Changes all parts by the same amount, so that their sum is the total. */
function fit(parts: readonly number[], total: number): number[] {
	const shift = (total - sum(parts)) / parts.length;
	return parts.map((part) => part + shift);
}

export interface ColumnSize {
	/** The column's width in per cent of the row, with five decimals. */
	share: string;
	width: number;
	heights: number[];
}

/** Calculates the sizes of columns and tiles in a row of this width. A column without pictures gets no room. */
export function measureRow(row: readonly (readonly Picture[])[], width: number): ColumnSize[] {
	const columns = row.filter((column) => column.length > 0).map(imagesToRatios);
	const ratios = columns.map((column) => 1 / sum(column.map((ratio) => 1 / ratio)));
	const inner = width - GUTTER_WIDTH * (row.length - 1);
	const weight = sum(columns.map((column, index) => ratios[index]! * column.length));
	const height = (inner - weight) / sum(ratios);
	const heights = columns.map((column) => height - GUTTER_WIDTH * (column.length - 1));
	const raw = ratios.map((ratio, index) => heights[index]! * ratio);
	const sizes = fit(raw, inner).map((own, index) => ({
		share: ((own / inner) * 100).toFixed(5),
		width: own,
		heights: fit(
			columns[index]!.map((ratio) => raw[index]! / ratio),
			heights[index]!,
		),
	}));
	return row.map((column) =>
		column.length > 0 ? sizes.shift()! : { share: '0.00000', width: 0, heights: [] },
	);
}

export const getColumnWidths = (
	rows: readonly Row[],
	images: readonly Picture[],
	width: number,
): string[][] => deal(rows, images).map((row) => measureRow(row, width).map(({ share }) => share));

/** Whether the stored widths are for these rows. Phones used to store pixels, whose sum is rarely a hundred. */
const fits = (stored: ColumnWidths, rows: readonly Row[]) =>
	stored.length === rows.length &&
	stored.every(
		(row, index) =>
			Array.isArray(row) &&
			row.length === rows[index]!.length &&
			Math.abs(sum(row.map(Number)) - 100) < 0.5,
	);

/**
 * Returns the stored widths if they are for these rows, whatever the width of the page on which they were
 * measured. Otherwise calculates the widths.
 */
export const getFittingWidths = (
	stored: ColumnWidths,
	rows: readonly Row[],
	images: readonly Picture[],
): ColumnWidths => (fits(stored, rows) ? stored : getColumnWidths(rows, images, NOMINAL_WIDTH));
