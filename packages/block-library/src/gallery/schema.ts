import { type AttributesOf, type RichTextContent, arrayOf } from '@veltrane/blocks';
import { NUMBER, TEXT, fromMarkup, richText } from '../media/markup';

/** A picture in the list of a gallery of the first generation. */
export interface ListedImage {
	url?: string;
	fullUrl?: string;
	link?: string;
	alt?: string;
	id?: string;
	caption?: RichTextContent;
}

export const ITEM_CAPTION = 'blocks-gallery-item__caption';
export const CAPTION = 'blocks-gallery-caption';

export const pictureQuery = {
	url: fromMarkup('string', 'img', 'src'),
	fullUrl: fromMarkup('string', 'img', 'data-full-url'),
	link: fromMarkup('string', 'img', 'data-link'),
	alt: { ...fromMarkup('string', 'img', 'alt'), default: '' },
	id: fromMarkup('string', 'img', 'data-id'),
} as const;

export const listOf = <const Query extends object>(selector: string, query: Query) =>
	({ type: arrayOf<ListedImage>(), default: [], source: 'query', selector, query }) as const;

const ON = { type: 'boolean', default: true } as const;
const OFF = { type: 'boolean', default: false } as const;

export const schema = {
	images: listOf('.blocks-gallery-item', {
		...pictureQuery,
		caption: richText(`.${ITEM_CAPTION}`),
	}),
	ids: { type: arrayOf<number | null>(), items: NUMBER, default: [] },
	shortCodeTransforms: { type: 'array', items: { type: 'object' }, default: [] },
	columns: { ...NUMBER, minimum: 1, maximum: 8 },
	caption: richText(`.${CAPTION}`),
	imageCrop: ON,
	randomOrder: OFF,
	fixedHeight: ON,
	linkTarget: TEXT,
	linkTo: TEXT,
	sizeSlug: { ...TEXT, default: 'large' },
	allowResize: OFF,
} as const;

export type GalleryAttributes = AttributesOf<typeof schema>;

export const supports = {
	anchor: true,
	align: true,
	html: false,
	units: ['px', 'em', 'rem', 'vh', 'vw'],
	spacing: {
		margin: true,
		padding: true,
		blockGap: ['horizontal', 'vertical'],
		__experimentalSkipSerialization: ['blockGap'],
		__experimentalDefaultControls: { blockGap: true, margin: false, padding: false },
	},
	color: { text: false, background: true, gradients: true },
	layout: {
		allowSwitching: false,
		allowInheriting: false,
		allowEditing: false,
		default: { type: 'flex' },
	},
	interactivity: { clientNavigation: true },
};
