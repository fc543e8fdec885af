// The data of a table: three sections, which contain rows of cells.
import type { RichTextContent } from '@veltrane/blocks';

export interface Cell {
	content?: RichTextContent;
	tag: string;
	scope?: string;
	align?: string;
	colspan?: string;
	rowspan?: string;
}

export interface Row {
	cells?: readonly Cell[];
}

export const SECTION_NAMES = ['head', 'body', 'foot'] as const;
export type SectionName = (typeof SECTION_NAMES)[number];

export type Sections = { [Name in SectionName]?: readonly Row[] };

/** Returns the schema of a value that is saved as an attribute of the cell's element. */
export const fromAttribute = (attribute: string) =>
	({ type: 'string', source: 'attribute', attribute }) as const;

/** The schemas that cells have in all versions. */
export const cellBasics = {
	tag: { type: 'string', default: 'td', source: 'tag' },
	scope: fromAttribute('scope'),
} as const;

/** Returns the schemas of the three sections. `query` contains the schemas of their cells. */
export function sectionsOf<const Query>(query: Query) {
	const cells = { type: 'array', default: [], source: 'query', selector: 'td,th', query } as const;
	const section = (name: SectionName) =>
		({
			type: 'array',
			default: [],
			source: 'query',
			selector: `t${name} tr`,
			query: { cells },
		}) as const;
	return { head: section('head'), body: section('body'), foot: section('foot') };
}
