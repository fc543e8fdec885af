import { type AttributesOf, arrayOf } from '@veltrane/blocks';
import type { ColumnWidths } from './layout/widths';
import type { Picture } from './picture';

const ofImage = (attribute: string) =>
	({ source: 'attribute', selector: 'img', attribute }) as const;

export const PICTURE_FIELDS = {
	alt: { ...ofImage('alt'), default: '' },
	height: { ...ofImage('data-height'), type: 'number' },
	id: ofImage('data-id'),
	link: ofImage('data-link'),
	url: ofImage('data-url'),
	width: { ...ofImage('data-width'), type: 'number' },
} as const;

export const attributes = {
	align: { type: 'string', default: 'center' },
	className: { type: 'string', default: 'is-style-rectangular' },
	columns: { type: 'number' },
	columnWidths: { type: arrayOf<ColumnWidths[number]>(), default: [] },
	ids: { type: arrayOf<number | undefined>(), default: [] },
	imageFilter: { type: 'string' },
	images: {
		type: arrayOf<Picture>(),
		default: [],
		source: 'query',
		selector: '.tiled-gallery__item',
		query: PICTURE_FIELDS,
	},
	imageCrop: { type: 'boolean', default: true },
	linkTo: { type: 'string', default: 'none' },
	roundedCorners: { type: 'integer', default: 0 },
} as const;

export type TiledGalleryAttributes = AttributesOf<typeof attributes>;

export const earlySupports = {
	align: ['center', 'wide', 'full'],
	customClassName: false,
	html: false,
} as const;

export const supports = {
	...earlySupports,
	color: { gradients: true, text: false },
	spacing: { margin: true, padding: true },
	__experimentalHideChildBlockControls: true,
} as const;
