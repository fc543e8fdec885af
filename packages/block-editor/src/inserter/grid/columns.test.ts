import { expect, it } from 'vitest';
import { fitWords, getColumns } from './columns';

it.each([
	[360, 1, 3, 109.33, 98.67],
	[390, 1.3, 3, 119.33, 108.67],
	[512, 1, 4, 120, undefined],
	[390, 1.6, 2, 179, undefined],
	[512, 2, 2, 240, undefined],
])(
	'fills a sheet of %i points, in text of size %f, with %i columns',
	(sheetWidth, textScale, count, maxWidth, itemWidth) => {
		const columns = getColumns(sheetWidth, textScale);
		expect(columns.count).toBe(count);
		expect(columns.maxWidth).toBeCloseTo(maxWidth, 2);
		expect(columns.itemWidth && Number(columns.itemWidth.toFixed(2))).toBe(itemWidth);
	},
);

it.each([
	['Neueste Beiträge', 12],
	['Schlagwortwolke', 10],
	['ソーシャルアイコン一覧のブロック', 12],
])('writes "%s" so small that no word has to break: %i', (name, size) => {
	expect(fitWords(name, 82.5, 12)).toBeCloseTo(size, 5);
});
