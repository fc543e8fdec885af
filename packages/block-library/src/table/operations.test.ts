import { expect, test } from 'vitest';
import {
	createTable,
	deleteColumn,
	deleteRow,
	getCellAttribute,
	insertColumn,
	insertRow,
	toggleSection,
	updateSelectedCell,
} from './operations';
import type { Cell, Sections } from './sections';

/** Creates rows from texts with one letter for each cell. "_" stands for an empty cell. */
const rows = (tag: string, ...lines: string[]) =>
	lines.map((line) => ({
		cells: line.split('').map((letter) => ({ tag, content: letter.replace('_', '') })),
	}));
const head = rows('th', 'AB');
const table = { head, body: rows('td', 'cd', 'e'), foot: [] };
const mark = (cell: Cell) => ({ ...cell, content: 'x' });
const cell = { type: 'cell', sectionName: 'body', rowIndex: 0, columnIndex: 1 } as const;

test.each<[string, Sections, Sections]>([
	[
		'makes a body',
		createTable({ rowCount: 2, columnCount: 3 }),
		{ body: rows('td', '___', '___') },
	],
	[
		'adds a row',
		insertRow(table, { sectionName: 'body', rowIndex: 1 }),
		{ body: rows('td', 'cd', '__', 'e') },
	],
	['adds none to nothing', insertRow({ body: [] }, cell), { body: [] }],
	['deletes a row', deleteRow(table, cell), { body: rows('td', 'e') }],
	[
		'adds a column to the rows that reach it',
		insertColumn(table, { columnIndex: 2 }),
		{ ...table, head: rows('th', 'AB_'), body: rows('td', 'cd_', 'e') },
	],
	[
		'deletes a column, and the rows that had no other',
		deleteColumn(table, { columnIndex: 0 }),
		{ ...table, head: rows('th', 'B'), body: rows('td', 'd') },
	],
	['takes the header away', toggleSection(table, 'head'), { head: [] }],
	['adds a footer', toggleSection(table, 'foot'), { foot: rows('td', '__') }],
	['adds a header to nothing', toggleSection({}, 'head'), { head: rows('th', '_') }],
	[
		'changes a cell',
		updateSelectedCell(table, cell, mark),
		{ ...table, body: rows('td', 'cx', 'e') },
	],
	[
		'changes a column',
		updateSelectedCell(table, { type: 'column', columnIndex: 0 }, mark),
		{ ...table, head: rows('th', 'xB'), body: rows('td', 'xd', 'x') },
	],
])('%s', (_name, result, expected) => {
	expect(result).toEqual(expected);
});

test('a new row is aligned like the first of the table', () => {
	const aligned = { head: [{ cells: [{ tag: 'th' }, { tag: 'th', align: 'right' }] }] };
	const changed = insertRow(aligned, cell);
	expect(getCellAttribute(changed, cell, 'align')).toBe('right');
	expect(getCellAttribute(changed, { ...cell, columnIndex: 0 }, 'align')).toBeUndefined();
});
