// What can be done to a table. Each operation gives the sections to lay over the table's, and changes nothing.
import { type Cell, type Row, SECTION_NAMES, type SectionName, type Sections } from './sections';

export interface CellLocation {
	sectionName: SectionName;
	rowIndex: number;
	columnIndex: number;
}

export type CellSelection =
	| ({ type: 'cell' } & CellLocation)
	| { type: 'column'; columnIndex: number };

export const isEmptyRow = (row: Row): boolean => !row.cells?.length;

export const isEmptyTableSection = (section: readonly Row[] = []): boolean =>
	section.every(isEmptyRow);

const createCell = (sectionName: SectionName): Cell => ({
	content: '',
	tag: sectionName === 'head' ? 'th' : 'td',
});

const insertAt = <Item>(items: readonly Item[], index: number, item: Item): Item[] => [
	...items.slice(0, index),
	item,
	...items.slice(index),
];

const removeAt = <Item>(items: readonly Item[], index: number): Item[] =>
	items.filter((_, each) => each !== index);

/** The sections that the table has, those with cells changed. */
const mapSections = (
	table: Sections,
	change: (rows: readonly Row[], name: SectionName) => readonly Row[],
): Sections =>
	Object.fromEntries(
		SECTION_NAMES.filter((name) => name in table).map((name) => [
			name,
			isEmptyTableSection(table[name]) ? table[name] : change(table[name]!, name),
		]),
	);

/** A body of empty cells. */
export const createTable = (size: { rowCount: number; columnCount: number }): Sections => ({
	body: Array.from({ length: size.rowCount }, () => ({
		cells: Array.from({ length: size.columnCount }, () => createCell('body')),
	})),
});

/** The first row of the first section that has cells. */
export const getFirstRow = (table: Sections): Row | undefined =>
	SECTION_NAMES.map((name) => table[name]).find((rows) => !isEmptyTableSection(rows))?.[0];

/** One value of a cell; nothing where there is no such cell. */
export const getCellAttribute = <Name extends keyof Cell>(
	table: Sections,
	{ sectionName, rowIndex, columnIndex }: CellLocation,
	name: Name,
): Cell[Name] | undefined => table[sectionName]?.[rowIndex]?.cells?.[columnIndex]?.[name];

/** Whether the selection is this cell, or its column. */
export function isCellSelected(location?: CellLocation, selection?: CellSelection): boolean {
	if (!location || location.columnIndex !== selection?.columnIndex) {
		return false;
	}
	return selection.type === 'cell'
		? location.sectionName === selection.sectionName && location.rowIndex === selection.rowIndex
		: selection.type === 'column';
}

/** Changes each selected cell; rows without one stay the same objects. */
export function updateSelectedCell(
	table: Sections,
	selection: CellSelection | undefined,
	update: (cell: Cell) => Cell,
): Sections {
	if (!selection) {
		return table;
	}
	const { columnIndex } = selection;
	return mapSections(table, (rows, sectionName) =>
		rows.map((row, rowIndex) =>
			row.cells && isCellSelected({ sectionName, rowIndex, columnIndex }, selection)
				? { cells: row.cells.map((cell, index) => (index === columnIndex ? update(cell) : cell)) }
				: row,
		),
	);
}

/** Adds a row that is aligned like the table's first one, and as long unless a count is given. */
export function insertRow(
	table: Sections,
	place: { sectionName: SectionName; rowIndex: number; columnCount?: number },
): Sections {
	const first = getFirstRow(table)?.cells ?? [];
	const { sectionName, rowIndex, columnCount = first.length } = place;
	if (!columnCount) {
		return table;
	}
	const cells = Array.from({ length: columnCount }, (_, index) => {
		const align = first[index]?.align;
		return { ...createCell(sectionName), ...(align && { align }) };
	});
	return { [sectionName]: insertAt(table[sectionName] ?? [], rowIndex, { cells }) };
}

export const deleteRow = (
	table: Sections,
	{ sectionName, rowIndex }: Omit<CellLocation, 'columnIndex'>,
): Sections => ({ [sectionName]: removeAt(table[sectionName] ?? [], rowIndex) });

/** Adds a cell to each row that reaches as far as the index. */
export const insertColumn = (table: Sections, { columnIndex }: { columnIndex: number }): Sections =>
	mapSections(table, (rows, name) =>
		rows.map((row) =>
			row.cells?.length && row.cells.length >= columnIndex
				? { cells: insertAt(row.cells, columnIndex, createCell(name)) }
				: row,
		),
	);

/** Takes a cell out of each row; rows that are left without any go, too. */
export const deleteColumn = (table: Sections, { columnIndex }: { columnIndex: number }): Sections =>
	mapSections(table, (rows) =>
		rows
			.map(({ cells = [] }) => ({ cells: removeAt(cells, columnIndex) }))
			.filter((row) => !isEmptyRow(row)),
	);

/** Empties a section that has cells, and gives one that has none a row as long as the body's first. */
export const toggleSection = (table: Sections, sectionName: SectionName): Sections =>
	isEmptyTableSection(table[sectionName])
		? insertRow(table, {
				sectionName,
				rowIndex: 0,
				columnCount: table.body?.[0]?.cells?.length ?? 1,
			})
		: { [sectionName]: [] };
