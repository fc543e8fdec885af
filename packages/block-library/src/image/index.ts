import type { BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { image as icon } from '@veltrane/icons';
import { SAMPLE_PICTURE } from '../media/sample-picture';
import { completeImage } from './complete';
import { deprecated } from './deprecated';
import { savePicture } from './markup';
import { type ImageAttributes, attributes, supports } from './schema';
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
	attributes,
	supports,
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

export const settings: BlockSettings<ImageAttributes> = {
	isBindable: true,
	icon,
	completeUpload: completeImage,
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
	save: ({ attributes: picture }) => savePicture(picture),
};
