import {
	getBorderClassesAndStyles,
	getColorClassesAndStyles,
	getElementClassName,
} from '@veltrane/block-editor/supports';
import {
	type RichTextContent,
	type SupportAttributes,
	__unstableGetBlockProps as getBlockProps,
} from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { clsx } from 'clsx';
import { type CSSProperties, type ReactNode, createElement } from 'react';
import { type Cell, SECTION_NAMES, type Sections } from './sections';

export interface SavedTable extends Sections, SupportAttributes {
	hasFixedLayout: boolean;
	caption?: RichTextContent;
}

/** The class names and styles of the `table` element. */
interface Look {
	className: string;
	style?: CSSProperties;
}

const saveCell = ({ align, colspan, content, rowspan, scope, tag }: Cell, key: number): ReactNode =>
	createElement(
		tag,
		{
			key,
			className: align ? `has-text-align-${align}` : undefined,
			'data-align': align,
			scope: tag === 'th' ? scope : undefined,
			colSpan: colspan,
			rowSpan: rowspan,
		},
		<RawHTML>{String(content ?? '')}</RawHTML>,
	);

/** Returns the `table` element, or null if the table has no rows. */
export function saveTable(table: SavedTable, { className, style }: Look): ReactNode {
	const names = SECTION_NAMES.filter((name) => table[name]?.length);
	return names.length === 0 ? null : (
		<table className={className || undefined} style={style}>
			{names.map((name) =>
				createElement(
					`t${name}`,
					{ key: name },
					table[name]!.map(({ cells }, index) => <tr key={index}>{cells?.map(saveCell)}</tr>),
				),
			)}
		</table>
	);
}

/**
 * Returns the classes and styles for the table's colours and borders. They are saved on the `table` element,
 * not on the figure around it.
 */
export function getLook(table: SavedTable): Look {
	const colors = getColorClassesAndStyles(table);
	const borders = getBorderClassesAndStyles(table);
	return {
		className: clsx(colors.className, borders.className, {
			'has-fixed-layout': table.hasFixedLayout,
		}),
		style: { ...colors.style, ...borders.style },
	};
}

/** Returns the figure with the table and its caption, or null if the table has no rows. */
export function saveFigure(table: SavedTable, look: Look, captionClass?: string): ReactNode {
	const element = saveTable(table, look);
	const caption = String(table.caption ?? '');
	return (
		element && (
			<figure {...getBlockProps()}>
				{element}
				{caption && (
					<figcaption className={captionClass}>
						<RawHTML>{caption}</RawHTML>
					</figcaption>
				)}
			</figure>
		)
	);
}

export const save = ({ attributes }: { attributes: SavedTable }): ReactNode =>
	saveFigure(attributes, getLook(attributes), getElementClassName('caption'));
