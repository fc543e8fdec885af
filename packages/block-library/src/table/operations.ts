// Operations on tables. Each returns the sections that it changes, and leaves the given table as it is.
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

/** Changes the rows of all sections that have cells. Empty sections stay as they are. */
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

/** Returns a table body of empty cells. */
export const createTable = (size: { rowCount: number; columnCount: number }): Sections => ({
	body: Array.from({ length: size.rowCount }, () => ({
		cells: Array.from({ length: size.columnCount }, () => createCell('body')),
	})),
});

/** Returns the first row of the first section that has cells. */
export const getFirstRow = (table: Sections): Row | undefined =>
	SECTION_NAMES.map((name) => table[name]).find((rows) => !isEmptyTableSection(rows))?.[0];

/** Returns one attribute of a cell, or undefined if there is no such cell. */
export const getCellAttribute = <Name extends keyof Cell>(
	table: Sections,
	{ sectionName, rowIndex, columnIndex }: CellLocation,
	name: Name,
): Cell[Name] | undefined => table[sectionName]?.[rowIndex]?.cells?.[columnIndex]?.[name];

/** Whether the cell is selected, by itself or with its column. */
export function isCellSelected(location?: CellLocation, selection?: CellSelection): boolean {
	if (!location || location.columnIndex !== selection?.columnIndex) {
		return false;
	}
	return selection.type === 'cell'
		? location.sectionName === selection.sectionName && location.rowIndex === selection.rowIndex
		: selection.type === 'column';
}

/** Changes each selected cell. Rows without a selected cell stay the same objects. */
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

/**
 * Adds a row with the alignments of the table's first row. It is as long as that row, unless `columnCount` is
 * given.
 */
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

/** Adds a cell at this index to each row that is long enough. */
export const insertColumn = (table: Sections, { columnIndex }: { columnIndex: number }): Sections =>
	mapSections(table, (rows, name) =>
		rows.map((row) =>
			row.cells?.length && row.cells.length >= columnIndex
				? { cells: insertAt(row.cells, columnIndex, createCell(name)) }
				: row,
		),
	);

/** Removes a cell from each row. Rows that have no cells left are removed too. */
export const deleteColumn = (table: Sections, { columnIndex }: { columnIndex: number }): Sections =>
	mapSections(table, (rows) =>
		rows
			.map(({ cells = [] }) => ({ cells: removeAt(cells, columnIndex) }))
			.filter((row) => !isEmptyRow(row)),
	);

/** Empties a section that has cells. An empty section gets a row as long as the first row of the body. */
export const toggleSection = (table: Sections, sectionName: SectionName): Sections =>
	isEmptyTableSection(table[sectionName])
		? insertRow(table, {
				sectionName,
				rowIndex: 0,
				columnCount: table.body?.[0]?.cells?.length ?? 1,
			})
		: { [sectionName]: [] };
