/*
 * Checks what a layout decides for its container: the alignments that inner blocks may choose, and
 * the CSS. The alignment tests pass a layout and theme flags to `getAllowedAlignments`; the CSS
 * test looks up the layout type by name and calls its `getLayoutStyle`. The rows of the tables
 * hold the whole input, and no state passes between them.
 */
import { expect, test } from 'vitest';
import { getAllowedAlignments, getLayoutType } from '.';
import type { Layout } from './types';

const sizes = { contentSize: '650px', wideSize: '1200px' };
/**
 * Results need not keep this order: a flow puts `wide` and `full` before `left`, as its own list
 * does.
 */
const all = ['left', 'center', 'right', 'wide', 'full'];
const plain = { alignWide: true };
/**
 * With `supportsLayout`, the layout type supplies the list. A flow adds `wide` and `full` for the
 * widths that are set, but not in a block-based theme, so `sizes` has no effect on the names
 * there.
 */
const aware = { supportsLayout: true, isBlockBasedTheme: true };

test.each([
	['the post', {}, ['left', 'wide', 'odd'], plain, 'none left wide'],
	['a theme without wide blocks', {}, ['left', 'wide'], {}, 'none left'],
	['a container with a list', { alignments: ['wide'] }, ['left', 'wide'], plain, 'wide'],
	['a row', { type: 'flex' }, all, plain, ''],
	['a block that knows none', {}, [], plain, ''],
	['a flow of a block theme', sizes, all, aware, 'none left center right'],
	['a flow of another', sizes, all, { supportsLayout: true }, 'none wide full left center right'],
	['a layout with an empty type', { type: '' }, ['left'], plain, 'none left'],
	['a damaged list', { alignments: 7 as never }, ['left'], plain, 'none left'],
	['a damaged list, in a block theme', { alignments: {} as never }, ['left'], aware, 'none left'],
	['a layout that nobody knows', { type: 'odd' }, all, aware, ''],
])('alignments in %s', (_name, layout, wanted, theme, expected) => {
	// Joining the names pins their order too, and turns an empty list into an empty text.
	const names = getAllowedAlignments(wanted, layout, theme).map(({ name }) => name);
	expect(names.join(' ')).toBe(expected);
});

test('tells how wide a block gets, where the width is a plain one', () => {
	// `650px` matches the pattern for plain lengths. `60.5rem` doesn't, because of its decimal
	// point, so `wide` comes without a hint.
	const layout = { type: 'constrained', contentSize: '650px', wideSize: '60.5rem' };
	expect(getAllowedAlignments(['wide'], layout, aware)).toEqual([
		{ name: 'none', info: 'Max 650px wide' },
		{ name: 'wide' },
	]);
});

/**
 * This matches wide blocks too, which is why they need the `.alignwide` rule to get a width of
 * their own.
 */
const ordinary = '& > :where(:not(.alignleft):not(.alignright):not(.alignfull))';

// A row holds a layout, its spacing and the expected CSS. With only `wideSize` set to 9em,
// ordinary blocks get 9em as well, since the width is `contentSize || wideSize`. Counts of 1e9
// come out as 100, and values that would end a declaration early are left out.
test.each<[Layout, object, string]>([
	[{}, { blockGap: { left: '2em' } }, ''],
	[
		{},
		{ blockGap: { top: 'var:preset|spacing|30', left: '2em' } },
		'& > :first-child { margin-block-start: 0; }& > :last-child { margin-block-end: 0; }& > * { margin-block-start: var(--vt--preset--spacing--30); margin-block-end: 0; }',
	],
	[
		{ type: 'constrained', wideSize: '9em', justifyContent: 'left' },
		{},
		`${ordinary} { max-width: 9em; margin-left: 0 !important; margin-right: auto !important; } & > .alignwide { max-width: 9em; } & > .alignfull { max-width: none; } ${ordinary} { margin-left: 0 !important; }`,
	],
	[
		{ type: 'constrained' },
		{ padding: { top: '1em', right: '2em' } },
		'& > .alignfull { margin-right: calc(2em * -1); }',
	],
	[
		{ type: 'flex', justifyContent: 'stretch' },
		{ blockGap: { left: '2em' } },
		'& { gap: 0.5em 2em; }',
	],
	[
		{ type: 'flex', orientation: 'vertical', verticalAlignment: 'bottom', flexWrap: 'nowrap' },
		{},
		'& { flex-wrap: nowrap; justify-content: flex-end; flex-direction: column; align-items: flex-start; }',
	],
	[
		{ type: 'grid', rowCount: 2 },
		{},
		'& { grid-template-columns: repeat(auto-fill, minmax(min(12rem, 100%), 1fr)); container-type: inline-size; }',
	],
	[
		{ type: 'grid', columnCount: 4, rowCount: 2 },
		{},
		'& { grid-template-columns: repeat(4, minmax(0, 1fr)); grid-template-rows: repeat(2, minmax(0, 1fr)); }',
	],
	[
		{ type: 'grid', columnCount: 1e9, rowCount: '1000000000' },
		{},
		'& { grid-template-columns: repeat(100, minmax(0, 1fr)); grid-template-rows: repeat(100, minmax(0, 1fr)); }',
	],
	[{ type: 'grid', minimumColumnWidth: null }, {}, ''],
	[
		{ type: 'constrained', contentSize: '1px; body:has(&) button { color: red }' },
		{ blockGap: { top: '1px } button { color: red' }, padding: { left: '1px); color: red; (' } },
		`${ordinary} { margin-left: auto !important; margin-right: auto !important; } & > .alignwide { } & > .alignfull { max-width: none; } & > .alignfull { } & > :first-child { margin-block-start: 0; }& > :last-child { margin-block-end: 0; }& > * { margin-block-end: 0; }`,
	],
	[{ type: 'flex', justifyContent: 'constructor', verticalAlignment: '__proto__' }, {}, ''],
])('writes the CSS of %j with the spacing %j', (layout, spacing, expected) => {
	// Without a type, the parameter's default picks the flow. A row that names an unknown type
	// would throw here.
	const css = getLayoutType(layout.type)!.getLayoutStyle({
		selector: '.c',
		layout,
		style: { spacing: { ...spacing } },
		hasBlockGapSupport: true,
	});
	// The scoped selector shrinks to `&`, and collapsing white space keeps the tabs and line
	// breaks of the rules out of the comparison.
	expect(css.replaceAll('.editor-styles-wrapper .c', '&').replace(/\s+/g, ' ').trim()).toBe(
		expected,
	);
});
