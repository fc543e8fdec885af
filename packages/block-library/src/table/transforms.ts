import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import { type ContentSchema, type HtmlElement, isEmpty } from '@veltrane/html';
import type { Cell } from './sections';

/**
 * Returns the number of rows or columns that a cell spans, as a text. Returns undefined for 1, and for a
 * value that is no valid number.
 */
export function normalizeRowColSpan(value?: string | null): string | undefined {
	const span = parseInt(value ?? '', 10);
	return span >= 0 && span !== 1 ? String(span) : undefined;
}

function schema({
	phrasingContentSchema,
}: {
	phrasingContentSchema: ContentSchema;
}): ContentSchema {
	const cell = (...attributes: string[]) => ({
		allowEmpty: true,
		children: phrasingContentSchema,
		attributes: [...attributes, 'colspan', 'rowspan'],
	});
	const tr = { allowEmpty: true, children: { th: cell('scope'), td: cell() } };
	const section = { allowEmpty: true, children: { tr } };
	const caption = { children: phrasingContentSchema };
	return {
		table: {
			require: ['td', 'th'],
			children: { caption, thead: section, tfoot: section, tbody: section },
		},
	};
}

const readCell = (cell: HtmlElement): Cell => ({
	tag: cell.nodeName.toLowerCase(),
	content: cell.innerHTML,
	rowspan: normalizeRowColSpan(cell.getAttribute('rowspan')),
	colspan: normalizeRowColSpan(cell.getAttribute('colspan')),
});

const filledChildren = (element: HtmlElement): HtmlElement[] =>
	[...element.children].filter(({ children }) => children.length > 0);

function fromTable(table: HtmlElement) {
	// A cell holds only text, so a table with others in it stays HTML. So does a caption without any cell.
	const hasCells = table.querySelector('td,th') !== null;
	if (table.querySelector('table,figcaption') || !(hasCells || isEmpty(table))) return [];
	const sections: Record<string, { cells: Cell[] }[]> = {};
	const captions = table.children.filter(({ nodeName }) => nodeName === 'CAPTION');
	captions.forEach((caption) => caption.remove());
	for (const section of filledChildren(table)) {
		// A table may have several bodies. Their rows are put into one.
		(sections[section.nodeName.toLowerCase().slice(1)] ??= []).push(
			...filledChildren(section).map((row) => ({ cells: [...row.children].map(readCell) })),
		);
	}
	return createBlock('core/table', {
		...sections,
		caption: captions.map(({ innerHTML }) => innerHTML).join('<br>'),
	});
}

export const transforms: BlockTransforms = {
	from: [{ type: 'raw', selector: 'table', schema, transform: fromTable }],
	supportedMobileTransforms: [],
};
