// The attributes and supports of the table. The latest of its earlier versions has them too.
import { spacing, typography } from '../text/supports';
import { cellBasics, fromAttribute, sectionsOf } from './sections';

export const attributes = {
	hasFixedLayout: { type: 'boolean', default: true },
	caption: { type: 'rich-text', source: 'rich-text', selector: 'figcaption' },
	...sectionsOf({
		content: { type: 'rich-text', source: 'rich-text' },
		...cellBasics,
		align: fromAttribute('data-align'),
		colspan: fromAttribute('colspan'),
		rowspan: fromAttribute('rowspan'),
	}),
} as const;

export const supports = {
	anchor: true,
	align: true,
	color: {
		__experimentalSkipSerialization: true,
		gradients: true,
		__experimentalDefaultControls: { background: true, text: true },
	},
	spacing,
	typography,
	__experimentalBorder: {
		__experimentalSkipSerialization: true,
		color: true,
		style: true,
		width: true,
		__experimentalDefaultControls: { color: true, style: true, width: true },
	},
	__experimentalSelector: '.vt-block-table > table',
	interactivity: { clientNavigation: true },
};
