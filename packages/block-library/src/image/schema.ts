// The attributes and supports of the image block.
import type { AttributesOf } from '@veltrane/blocks';
import { MEDIA_ID } from '../media/markup';

/** The border is saved on the picture, not on the figure that also contains the caption. */
export const borderSupport = {
	color: true,
	radius: true,
	width: true,
	__experimentalSkipSerialization: true,
	__experimentalDefaultControls: { color: true, radius: true, width: true },
};

export const attributes = {
	url: {
		type: 'string',
		source: 'attribute',
		selector: 'img',
		attribute: 'src',
		gap: { sample: '~url~' },
		__experimentalRole: 'content',
	},
	alt: {
		type: 'string',
		source: 'attribute',
		selector: 'img',
		attribute: 'alt',
		gap: { sample: '~alt~' },
		default: '',
		__experimentalRole: 'content',
	},
	caption: {
		type: 'rich-text',
		source: 'rich-text',
		selector: 'figcaption',
		gap: { sample: '~caption~' },
		__experimentalRole: 'content',
	},
	lightbox: { type: 'object', enabled: { type: 'boolean' } },
	title: {
		type: 'string',
		source: 'attribute',
		selector: 'img',
		attribute: 'title',
		__experimentalRole: 'content',
	},
	href: {
		type: 'string',
		source: 'attribute',
		selector: 'figure > a',
		attribute: 'href',
		gap: { sample: '~href~' },
		__experimentalRole: 'content',
	},
	rel: { type: 'string', source: 'attribute', selector: 'figure > a', attribute: 'rel' },
	linkClass: { type: 'string', source: 'attribute', selector: 'figure > a', attribute: 'class' },
	id: { ...MEDIA_ID, gap: { sample: 918_273_645 }, __experimentalRole: 'content' },
	width: { type: 'string' },
	height: { type: 'string' },
	aspectRatio: { type: 'string' },
	scale: { type: 'string' },
	sizeSlug: { type: 'string' },
	linkDestination: { type: 'string' },
	linkTarget: {
		type: 'string',
		source: 'attribute',
		selector: 'figure > a',
		attribute: 'target',
	},
	// Declared here because pictures can also have the value "none", which `supports` doesn't know.
	align: { type: 'string' },
} as const;

export type ImageAttributes = AttributesOf<typeof attributes>;

export const supports = {
	interactivity: true,
	align: ['left', 'center', 'right', 'wide', 'full'],
	anchor: true,
	color: { text: false, background: false },
	filter: { duotone: true },
	__experimentalBorder: borderSupport,
	shadow: { __experimentalSkipSerialization: true },
} as const;
