/*
 * Pins down how pictures are shared out among rows and columns, and how wide the columns become.
 * Layouts are compared as short texts in which each digit is the number of pictures in one column
 * and a space starts a new row.
 */
import { expect, it } from 'vitest';
import { getSquareRows, ratiosToColumns, ratiosToMosaicRows } from './rows';
import { LAYOUT_STYLES, getActiveStyleName } from './styles';
import { getColumnWidths, measureRow } from './widths';

const repeat = (times: number, ...ratios: number[]) => Array<number[]>(times).fill(ratios).flat();
/**
 * Turns [[1, 2], [1]] into "12 1", a row with one picture beside a stack of two, then a row with a
 * single picture.
 */
const told = (rows: readonly (readonly number[])[]) => rows.map((row) => row.join('')).join(' ');

it.each([
	[[], false, ''],
	[repeat(2, 1), false, '11'],
	[repeat(4, 1), false, '12 1'],
	[repeat(7, 1), false, '12 1111'],
	[repeat(8, 1), true, '12 111 11'],
	[repeat(9, 1), false, '12 21 111'],
	[repeat(12, 1), false, '12 111 21 111'],
	[[0.75, 1.5, 1.5, 0.75, 1.5, 1.5], false, '121 11'],
	[repeat(7, 0.8), false, '1111 111'],
	[repeat(7, 0.8), true, '11111 11'],
	[repeat(5, 0.8), false, '111 11'],
	[repeat(10, 0.8), true, '1111 11 1111'],
	[repeat(4, 2.5), false, '1 1 1 1'],
	[repeat(4, 1.5, 1.5, 0.75, 1.5, 1.5), false, '212 21 12 111 31 11'],
	[repeat(3, 1.5, 1.5, 1.5, 0.75, 1.5, 1.5, 1.5), false, '313 31 12 111 13'],
])('lays %j out as a mosaic (wide: %j)', (ratios, isWide, rows) => {
	// The digits of a layout add up to the number of ratios. Seven pictures of 0.8 show the effect
	// of `isWide`: the first row takes five instead of four.
	expect(told(ratiosToMosaicRows(ratios, { isWide }))).toBe(rows);
});

it('fills columns and squares', () => {
	expect(
		[repeat(2, 1), repeat(7, 1), [10, 1, 1, 1]].map((each) => told(ratiosToColumns(each, 3))),
	).toEqual(['11', '322', '103']);
	expect(told(getSquareRows(7, 3))).toBe('1 111 111');
	// Lengths are compared here because a row holds at most 20 pictures, even if 25 columns are
	// asked for. The incomplete row comes first.
	expect(getSquareRows(21, 25).map((row) => row.length)).toEqual([1, 20]);
	expect(getActiveStyleName(LAYOUT_STYLES, 'is-style-mosaic is-style-circle')).toBe('circle');
	expect(getActiveStyleName([{ name: 'one' }], 'two')).toBeNull();
});

it('sizes columns so that a row ends level', () => {
	const images = [{ width: 300, height: 200 }, { width: '200', height: '300' }, {}];
	// The shares of a row add up to 100. Sizes may be texts, and a picture without a size still
	// gets a share.
	expect(getColumnWidths([[1, 1, 1]], images, 1000)).toEqual([
		['47.32362', '21.09183', '31.58455'],
	]);
	expect(getColumnWidths([[1, 0, 1]], [{}, {}], 1000)).toEqual([
		['50.00000', '0.00000', '50.00000'],
	]);
	const [single, stacked] = measureRow([[{}], images.slice(0, 2)], 1000);
	// The 4 is the gap between the two stacked pictures, which counts towards the height of their
	// column.
	expect(stacked!.heights[0]! + 4 + stacked!.heights[1]!).toBeCloseTo(single!.heights[0]!);
});
