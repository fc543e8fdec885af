import {
	type BlockEditProps,
	RichText,
	__experimentalUseBorderProps as useBorderProps,
	__experimentalUseColorProps as useColorProps,
	store,
} from '@veltrane/block-editor';
import { getElementClassName } from '@veltrane/block-editor/supports';
import { createBlock, getDefaultBlockName } from '@veltrane/blocks';
import {
	ToggleControl,
	__experimentalHasSplitBorders as hasSplitBorders,
} from '@veltrane/components/browser';
import { useDispatch } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { clsx } from 'clsx';
import { type CSSProperties, useEffect, useRef, useState } from 'react';
import type { TableAttributes } from '../../table';
import {
	type CellLocation,
	createTable,
	isEmptyTableSection,
	toggleSection,
	updateSelectedCell,
} from '../../table/operations';
import { SECTION_NAMES, type SectionName, type Sections } from '../../table/sections';
import '../blocks.css';
import { Settings, controlsOf } from '../settings';
import { CreateForm, readCounts } from './create-form';
import { nameOf, useSelectedCell } from './selected-cell';
import { TableToolbar } from './toolbar';

interface SectionProps {
	table: Sections;
	sectionName: SectionName;
	moved: { rows: number; columns: number };
	onSelect: (cell: CellLocation) => void;
	onChange: (sections: Sections) => void;
}

function Section({ table, sectionName, moved, onSelect, onChange }: SectionProps) {
	const Rows = `t${sectionName}` as const;
	const [label, placeholder] = {
		head: [__('Header cell text'), __('Header label')],
		body: [__('Body cell text')],
		foot: [__('Footer cell text'), __('Footer label')],
	}[sectionName];
	return (
		<Rows>
			{table[sectionName]?.map(({ cells = [] }, rowIndex) => (
				<tr key={rowIndex - moved.rows}>
					{cells.map(({ tag, scope, colspan, rowspan, align, content }, columnIndex) => {
						const Cell = tag === 'th' ? 'th' : 'td';
						const at = { sectionName, rowIndex, columnIndex };
						return (
							<Cell
								key={columnIndex - moved.columns}
								scope={tag === 'th' ? scope : undefined}
								colSpan={Number(colspan) || undefined}
								rowSpan={Number(rowspan) || undefined}
								className={clsx(align && `has-text-align-${align}`, 'vt-block-table__cell-content')}
								onFocus={() => onSelect(at)}
							>
								<RichText
									identifier={nameOf(at)}
									value={content}
									textAlign={align}
									accessibilityLabel={label}
									placeholder={placeholder}
									// A new row or section must not take the focus from the selected cell.
									__unstableMobileNoFocusOnMount
									onChange={(html) =>
										onChange(
											updateSelectedCell(table, { type: 'cell', ...at }, (cell) => ({
												...cell,
												content: html,
											})),
										)
									}
								/>
							</Cell>
						);
					})}
				</tr>
			))}
		</Rows>
	);
}

export function TableEdit(props: BlockEditProps<TableAttributes>) {
	const { attributes, setAttributes, isSelected, insertBlocksAfter } = props;
	const { cell, selectCell, moved } = useSelectedCell(attributes, isSelected);
	const [counts, setCounts] = useState({ rowCount: '2', columnCount: '2' });
	const [color, border] = [useColorProps(attributes), useBorderProps(attributes)];
	const figure = useRef<HTMLElement>(null);
	/** The cell in which the user writes on, once it is in the page. */
	const next = useRef<CellLocation>(undefined);
	useEffect(() => {
		if (!next.current) return;
		const { sectionName, rowIndex, columnIndex } = next.current;
		next.current = undefined;
		const section = figure.current?.querySelector<HTMLTableSectionElement>(`t${sectionName}`);
		// After the last row or column was deleted, the one before it is next.
		const row = section?.rows[rowIndex] ?? section?.rows[rowIndex - 1];
		const cell = row?.cells[columnIndex] ?? row?.cells[columnIndex - 1];
		cell?.querySelector<HTMLElement>('[contenteditable]')?.focus();
	});

	// All cells are written together, so that undo would take back the changes of several cells at once. The
	// undo step therefore ends when a cell loses the focus.
	const { __unstableMarkLastChangeAsPersistent: endUndoStep } = useDispatch(store);
	const write = (sections: Sections) => setAttributes(sections as Partial<TableAttributes>);
	const shown = SECTION_NAMES.filter((name) => !isEmptyTableSection(attributes[name]));
	const sectionToggle = (name: SectionName, label: string) =>
		shown.length > 0 && (
			<ToggleControl
				label={label}
				checked={attributes[name].length > 0}
				onChange={() => write(toggleSection(attributes, name))}
			/>
		);
	function create(): void {
		next.current = { sectionName: 'body', rowIndex: 0, columnIndex: 0 };
		write(createTable(readCounts(counts)));
	}
	return (
		<figure ref={figure} className="vt-block-table" onBlur={() => endUndoStep()}>
			<Settings className="blocks-table-settings">
				{controlsOf(props).toggle('hasFixedLayout', __('Fixed width table cells'))}
				{sectionToggle('head', __('Header section'))}
				{sectionToggle('foot', __('Footer section'))}
			</Settings>
			{shown.length === 0 ? (
				<CreateForm counts={counts} onChange={setCounts} onSubmit={create} />
			) : (
				<>
					<TableToolbar
						table={attributes}
						cell={cell}
						onChange={(sections, selected) => {
							selectCell(selected);
							next.current = selected ?? cell;
							write(sections);
							endUndoStep();
						}}
					/>
					<table
						className={clsx(
							color.className,
							border.className,
							attributes.hasFixedLayout && 'has-fixed-layout',
							hasSplitBorders(attributes.style?.border) && 'has-individual-borders',
						)}
						style={{ ...color.style, ...border.style } as CSSProperties}
					>
						{shown.map((name) => (
							<Section
								key={name}
								table={attributes}
								sectionName={name}
								moved={moved}
								onSelect={selectCell}
								onChange={write}
							/>
						))}
					</table>
					<figcaption
						className={getElementClassName('caption')}
						onFocus={() => selectCell(undefined)}
					>
						<RichText
							identifier="caption"
							tagName="figcaption"
							accessibilityLabel={__('Table caption text')}
							placeholder={__('Add caption')}
							__unstableMobileNoFocusOnMount
							value={attributes.caption}
							onChange={(caption) => setAttributes({ caption })}
							__unstableOnSplitAtEnd={() =>
								insertBlocksAfter?.([createBlock(getDefaultBlockName()!)])
							}
						/>
					</figcaption>
				</>
			)}
		</figure>
	);
}
