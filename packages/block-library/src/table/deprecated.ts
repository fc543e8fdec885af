import { getColorClassName } from '@veltrane/block-editor/supports';
import { type BlockDeprecation, earlierVersion } from '@veltrane/blocks';
import { clsx } from 'clsx';
import { type SavedTable, getLook, save, saveFigure, saveTable } from './markup';
import { attributes, supports } from './schema';
import { cellBasics, fromAttribute, sectionsOf } from './sections';

const hasFixedLayout = { type: 'boolean', default: false } as const;
const backgroundColor = { type: 'string' } as const;
const plainCell = { content: { type: 'string', source: 'html' }, ...cellBasics } as const;

const withoutSpans = {
	hasFixedLayout,
	caption: { type: 'string', source: 'html', selector: 'figcaption', default: '' },
	...sectionsOf({ ...plainCell, align: fromAttribute('data-align') }),
} as const;

const { interactivity: _interactivity, ...staticSupports } = supports;

/** The background colours that tables offered before they used the theme's. */
const OWN_PALETTE = new Map<string | undefined, string>([
	['subtle-light-gray', '#f3f4f5'],
	['subtle-pale-green', '#e9fbe5'],
	['subtle-pale-blue', '#e7f5fe'],
	['subtle-pale-pink', '#fcf0ef'],
]);

function getOwnPaletteLook(table: SavedTable) {
	const background = getColorClassName('background-color', table.backgroundColor);
	return {
		className: clsx(background, {
			'has-fixed-layout': table.hasFixedLayout,
			'has-background': background,
		}),
	};
}

/** The earlier versions of the table. */
export const deprecated: readonly BlockDeprecation[] = [
	earlierVersion({ attributes: { ...attributes, hasFixedLayout }, supports, save }),
	earlierVersion({
		attributes: withoutSpans,
		supports: { ...staticSupports, spacing: { margin: true, padding: true } },
		save: ({ attributes: table }) => saveFigure(table, getLook(table)),
	}),
	earlierVersion({
		attributes: { ...withoutSpans, backgroundColor },
		supports: {
			anchor: true,
			align: true,
			__experimentalSelector: supports.__experimentalSelector,
		},
		save: ({ attributes: table }) => saveFigure(table, getOwnPaletteLook(table)),
		isEligible: (table) => OWN_PALETTE.has(table.backgroundColor) && !table.style,
		migrate(table) {
			const background = OWN_PALETTE.get(table.backgroundColor);
			return background
				? { ...table, backgroundColor: undefined, style: { color: { background } } }
				: table;
		},
	}),
	earlierVersion({
		attributes: { hasFixedLayout, backgroundColor, ...sectionsOf(plainCell) },
		supports: { align: true },
		save: ({ attributes: table }) => saveTable(table, getOwnPaletteLook(table)),
	}),
];
