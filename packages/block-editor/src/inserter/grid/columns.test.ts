import { expect, it } from 'vitest';
import { getColumns } from './columns';

it.each([
	[360, 3, 109.33, 98.67],
	[390, 3, 119.33, 108.67],
	[512, 4, 120, undefined],
])('fills a sheet of %i points with %i columns', (sheetWidth, count, maxWidth, itemWidth) => {
	const columns = getColumns(sheetWidth);
	expect(columns.count).toBe(count);
	expect(columns.maxWidth).toBeCloseTo(maxWidth, 2);
	expect(columns.itemWidth && Number(columns.itemWidth.toFixed(2))).toBe(itemWidth);
});
