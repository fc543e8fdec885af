import type { CSSProperties } from 'react';
import { getShadowClassesAndStyles } from '@veltrane/block-editor/supports';
import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { image as icon } from '@veltrane/icons';
import { clsx } from 'clsx';
import { MEDIA_ID } from '../media/markup';
import { SAMPLE_PICTURE } from '../media/sample-picture';
import { deprecated } from './deprecated';
import { borderSupport, saveFigure, sizeClasses } from './markup';
import { showInChosenSize } from './show-in-chosen-size';
import { transforms } from './transforms';

const PLACES_OF_BORDER =
	'.vt-block-image img, .vt-block-image .vt-block-image__crop-area, .vt-block-image .components-placeholder';

export const metadata = {
	apiVersion: 3,
	name: 'core/image',
	title: 'Image',
	category: 'media',
	usesContext: ['allowResize', 'imageCrop', 'fixedHeight', 'isSquareTile'],
	description: 'Insert an image to make a visual statement.',
	keywords: ['img', 'photo', 'picture'],
	textdomain: 'default',
	attributes: {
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
		// Pictures may also say that they have none.
		align: { type: 'string' },
	},
	supports: {
		interactivity: true,
		align: ['left', 'center', 'right', 'wide', 'full'],
		anchor: true,
		color: { text: false, background: false },
		filter: { duotone: true },
		__experimentalBorder: borderSupport,
		shadow: { __experimentalSkipSerialization: true },
	},
	selectors: {
		border: PLACES_OF_BORDER,
		shadow: PLACES_OF_BORDER,
		filter: { duotone: '.vt-block-image img, .vt-block-image .components-placeholder' },
	},
	styles: [
		{ name: 'default', label: 'Default', isDefault: true },
		{ name: 'rounded', label: 'Rounded' },
	],
	editorStyle: 'vt-block-image-editor',
	style: 'vt-block-image',
} as const satisfies BlockMetadata;

export type ImageAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<ImageAttributes> = {
	isBindable: true,
	icon,
	completeUpload: showInChosenSize,
	get example() {
		return {
			attributes: {
				sizeSlug: 'large',
				url: SAMPLE_PICTURE,
				caption: __('The sun comes up behind the harbour.'),
			},
		};
	},
	__experimentalLabel({ alt, caption, metadata: own, url }, { context }) {
		if (context === 'list-view' && own?.name) {
			return own.name;
		}
		if (context !== 'accessibility') {
			return undefined;
		}
		return url ? [alt, String(caption ?? '')].filter(Boolean).join('. ') : __('Empty');
	},
	getEditWrapperProps: ({ align }) => ({ 'data-align': align }),
	transforms,
	deprecated,
	save({ attributes }) {
		const { align, aspectRatio, height, scale, width } = attributes;
		return saveFigure(attributes, {
			className: clsx({ alignnone: align === 'none' }, sizeClasses(attributes)),
			style: {
				...getShadowClassesAndStyles(attributes).style,
				aspectRatio,
				objectFit: scale as CSSProperties['objectFit'],
				width,
				height,
			},
		});
	},
};
