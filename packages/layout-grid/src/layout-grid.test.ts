import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { registerBlockModels } from '@veltrane/block-library/models';
import {
	cloneBlock,
	createBlock,
	getBlockContent,
	getBlockType,
	parse,
	serialize,
} from '@veltrane/blocks';
import { dispatch } from '@veltrane/data';
import { applyFilters, doAction } from '@veltrane/hooks';
import { beforeEach, expect, it } from 'vitest';
import { getColumnWidth } from './column/width';
import { getResizedColumns, withColumnCount } from './grid/column-count';
import { addLayoutGridHooks, getAsCSS, getAsEditorCSS, getGridMax } from './models';

const GRID = 'zephra/layout-grid';
const COLUMN = 'zephra/layout-grid-column';

registerBlockModels();
addLayoutGridHooks();
const mount = (capabilities?: object) =>
	doAction('native.post-register-core-blocks', { capabilities });
beforeEach(() => mount({ layoutGridBlock: true }));

const EMPTY_COLUMN = `<!-- vt:${COLUMN} -->
<div class="vt-block-zephra-layout-grid-column vt-block-zephra-layout-grid__padding-none"></div>
<!-- /vt:${COLUMN} -->`;
const TWO = `<!-- vt:${GRID} {"column1DesktopSpan":6,"column1TabletSpan":4,"column1MobileSpan":4,"column2DesktopSpan":6,"column2TabletSpan":4,"column2MobileSpan":4} -->
<div class="vt-block-zephra-layout-grid column1-desktop-grid__span-6 column1-desktop-grid__row-1 column2-desktop-grid__span-6 column2-desktop-grid__start-7 column2-desktop-grid__row-1 column1-tablet-grid__span-4 column1-tablet-grid__row-1 column2-tablet-grid__span-4 column2-tablet-grid__start-5 column2-tablet-grid__row-1 column1-mobile-grid__span-4 column1-mobile-grid__row-1 column2-mobile-grid__span-4 column2-mobile-grid__row-2">${EMPTY_COLUMN}

${EMPTY_COLUMN}</div>
<!-- /vt:${GRID} -->`;

it.each([
	[{ layoutGridBlock: 1 }, GRID],
	[{ layoutGridBlock: true, onlyCoreBlocks: 1 }, 'core/missing'],
	[undefined, 'core/missing'],
])('reads a grid under %j as %s, and gives it back letter for letter', (capabilities, name) => {
	mount(capabilities);
	const blocks = parse(`${TWO}\n\n<!-- vt:more /-->`).slice(0, 1);
	expect(blocks[0]).toMatchObject({ name, isValid: true });
	expect(Boolean(getBlockType(COLUMN))).toBe(name === GRID);
	expect(serialize(blocks)).toBe(TWO);
});

it('promises nothing of the grid to a host of core blocks alone', () => {
	dispatch(blockEditorStore).updateSettings({ capabilities: { onlyCoreBlocks: true } });
	const detail = (name: string) => applyFilters('native.missing_block_detail', 'Soon', name);
	expect([GRID, COLUMN].map(detail)).toEqual([null, 'Soon']);
});

it('leaves no class of the old layout behind when the number of columns changes', () => {
	expect(serialize(withColumnCount(createBlock(GRID), 2))).toBe(TWO);
	const [stored] = parse(TWO.replace('__row-2"', '__row-2 mine"'));
	const one = withColumnCount(stored!, 1);
	expect(one.attributes).toMatchObject({ className: 'mine', column2DesktopSpan: 6 });
	expect(getBlockContent(one)).not.toMatch(/column2|span-6/);
	expect(serialize(withColumnCount(parse(TWO)[0]!, 2))).toBe(TWO);
});

it.each([5, 10])('reads a grid of %d columns, which can be made one of two', (count) => {
	const [stored] = parse(serialize(createBlock(GRID, {}, getResizedColumns([], count))));
	expect(stored!.isValid).toBe(true);
	expect(serialize(withColumnCount(stored!, 2))).toBe(TWO);
});

it.each([
	['EFEF', 2, [1, 3]],
	['FFEF', 1, [0]],
	['EEF', 2, [0, 2]],
	['FF', 3, [0, 1, -1]],
	['EE', 2, [0, 1]],
])('makes of the empty and filled columns %s %d', (kinds, count, kept) => {
	const columns = kinds
		.split('')
		.map((kind) => createBlock(COLUMN, {}, kind === 'F' ? [createBlock('core/more')] : []));
	expect(getResizedColumns(columns, count).map((each) => columns.indexOf(each))).toEqual(kept);
});

it('places columns by spans and offsets', () => {
	const short = (classes: object) =>
		Object.keys(classes)
			.join(' ')
			.replace(/column|-grid_/g, '');
	const placed = { column1DesktopOffset: 2, column1DesktopSpan: 4, column2DesktopSpan: 0 };
	expect(short(getAsEditorCSS('Desktop', 2, placed, [{}, { verticalAlignment: 'top' }]))).toBe(
		'1_span-4 1_start-3 1_row-1 2_span-6 2_start-7 2_row-1 2_valign-top',
	);
	expect(short(getAsCSS(3))).toContain('3-tablet_span-8 3-tablet_row-2');
	expect([getGridMax('Tablet', 2), getGridMax('Tablet', 3), getGridMax('Mobile', 3)]).toEqual([
		8, 16, 12,
	]);
	const attributes = {
		addGutterEnds: false,
		gutterSize: 'small',
		verticalAlignment: 'center',
		align: 'full',
	};
	expect(getBlockContent(createBlock(GRID, attributes))).toBe(
		'<div class="vt-block-zephra-layout-grid alignfull vt-block-zephra-layout-gutter__nowrap are-vertically-aligned-center vt-block-zephra-layout-gutter__small"></div>',
	);
});

it("saves a column's colour, and reads the earlier form of it", () => {
	const custom = serialize(createBlock(COLUMN, { customBackgroundColor: '#f00' }));
	expect(custom).toContain('padding-none has-background" style="background-color:#f00">');
	const earlier = parse(custom.replace(' has-background', ''));
	expect(serialize(cloneBlock(earlier[0]!))).toBe(custom);
	const both = createBlock(COLUMN, { customBackgroundColor: '#f00', backgroundColor: 'red' });
	expect(getBlockContent(both)).toContain('has-background has-red-background-color">');
});

it.each([
	['Mobile', 2, 400, [400, 400]],
	['Tablet', 3, 700, [334, 334, 700]],
	['Desktop', 3, 1000, [311, 311, 311]],
	['Desktop', 5, 9, [9, 9, 9, 9, 9]],
	['Tablet', 2, 20, [0, 0]],
] as const)('draws on %s %d columns in %d points', (device, count, width, widths) => {
	expect(widths.map((_, index) => getColumnWidth(count, index, width, device))).toEqual(widths);
});
