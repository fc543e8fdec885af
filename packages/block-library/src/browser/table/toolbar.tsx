import { AlignmentControl, BlockControls } from '@veltrane/block-editor';
import { DropdownMenu, MenuItem } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import {
	alignCenter,
	alignLeft,
	alignRight,
	table as tableIcon,
	tableColumnAfter,
	tableColumnBefore,
	tableColumnDelete,
	tableRowAfter,
	tableRowBefore,
	tableRowDelete,
} from '@veltrane/icons';
import {
	type CellLocation,
	deleteColumn,
	deleteRow,
	getCellAttribute,
	insertColumn,
	insertRow,
	updateSelectedCell,
} from '../../table/operations';
import type { Sections } from '../../table/sections';

interface TableToolbarProps {
	table: Sections;
	cell?: CellLocation;
	/** Called with the changed sections, and with the cell that is then selected. */
	onChange: (sections: Sections, cell?: CellLocation) => void;
}

/** The toolbar for the row and the column of the selected cell. */
export function TableToolbar({ table, cell, onChange }: TableToolbarProps) {
	const addRow = (offset: number) => (at: CellLocation) => {
		const place = { ...at, rowIndex: at.rowIndex + offset };
		onChange(insertRow(table, place), { ...place, columnIndex: 0 });
	};
	const addColumn = (offset: number) => (at: CellLocation) => {
		const place = { ...at, rowIndex: 0, columnIndex: at.columnIndex + offset };
		onChange(insertColumn(table, place), place);
	};
	const entries = [
		{ icon: tableRowBefore, title: __('Insert row before'), act: addRow(0) },
		{ icon: tableRowAfter, title: __('Insert row after'), act: addRow(1) },
		{
			icon: tableRowDelete,
			title: __('Delete row'),
			act: (at: CellLocation) => onChange(deleteRow(table, at)),
		},
		{ icon: tableColumnBefore, title: __('Insert column before'), act: addColumn(0) },
		{ icon: tableColumnAfter, title: __('Insert column after'), act: addColumn(1) },
		{
			icon: tableColumnDelete,
			title: __('Delete column'),
			act: (at: CellLocation) => onChange(deleteColumn(table, at)),
		},
	];
	const alignments = [
		{ icon: alignLeft, title: __('Align column left'), align: 'left' },
		{ icon: alignCenter, title: __('Align column center'), align: 'center' },
		{ icon: alignRight, title: __('Align column right'), align: 'right' },
	];
	const alignColumn = (align?: string) =>
		cell &&
		onChange(
			updateSelectedCell(table, { type: 'column', columnIndex: cell.columnIndex }, (each) => ({
				...each,
				align,
			})),
			cell,
		);
	return (
		<>
			<BlockControls group="block">
				<AlignmentControl
					label={__('Change column alignment')}
					alignmentControls={alignments}
					value={cell && getCellAttribute(table, cell, 'align')}
					onChange={alignColumn}
				/>
			</BlockControls>
			<BlockControls group="other">
				<DropdownMenu icon={tableIcon} label={__('Edit table')} className="blocks-table__menu">
					{({ onClose }) =>
						entries.map(({ icon, title, act }) => (
							<MenuItem
								key={title}
								icon={icon}
								aria-disabled={!cell}
								onClick={() => {
									act(cell!);
									onClose();
								}}
							>
								{title}
							</MenuItem>
						))
					}
				</DropdownMenu>
			</BlockControls>
		</>
	);
}
