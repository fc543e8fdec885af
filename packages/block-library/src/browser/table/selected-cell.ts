import { store } from '@veltrane/block-editor';
import { useSelect } from '@veltrane/data/react';
import { useEffect, useRef, useState } from 'react';
import { type CellLocation, getFirstRow } from '../../table/operations';
import { SECTION_NAMES, type SectionName, type Sections } from '../../table/sections';

/** Returns the name of a cell's text, which is its path in the attributes. */
export const nameOf = ({ sectionName, rowIndex, columnIndex }: CellLocation): string =>
	`${sectionName}.${rowIndex}.cells.${columnIndex}.content`;

/** Returns the cell whose text has this name, or undefined for another text, such as the caption. */
function findCell(name = ''): CellLocation | undefined {
	const [sectionName, rowIndex, , columnIndex] = name.split('.');
	if (columnIndex === undefined) return undefined;
	return {
		sectionName: sectionName as SectionName,
		rowIndex: Number(rowIndex),
		columnIndex: Number(columnIndex),
	};
}

/**
 * Follows the cell to which the toolbar applies. That is the cell with the caret, or a new one that the
 * toolbar has just added.
 *
 * If others insert or delete a row above the caret, the caret's cell gets another index. `moved` contains the
 * numbers by which this has changed the indexes. The keys of rows and cells leave them out, so that React
 * keeps the field in which the user is typing.
 */
export function useSelectedCell(table: Sections, isSelected: boolean) {
	const caret = useSelect(
		(select) => (isSelected ? select(store).getSelectionStart().attributeKey : undefined),
		[isSelected],
	);
	const [name, setName] = useState(caret);
	useEffect(() => setName(caret), [caret]);

	const at = findCell(caret);
	const rowCount = SECTION_NAMES.reduce((sum, section) => sum + (table[section]?.length ?? 0), 0);
	const size = `${rowCount} ${getFirstRow(table)?.cells?.length}`;
	const last = useRef({ at, size, moved: { rows: 0, columns: 0 } });
	let { moved } = last.current;
	if (at && last.current.at && size !== last.current.size) {
		moved = {
			rows: moved.rows + at.rowIndex - last.current.at.rowIndex,
			columns: moved.columns + at.columnIndex - last.current.at.columnIndex,
		};
	}
	last.current = { at, size, moved };
	return {
		cell: findCell(name),
		selectCell: (cell?: CellLocation) => setName(cell && nameOf(cell)),
		moved,
	};
}
