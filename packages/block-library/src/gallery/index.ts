import type { BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { gallery as icon } from '@veltrane/icons';
import { hasText } from '../media/markup';
import { SAMPLE_PICTURE } from '../media/sample-picture';
import { deprecated } from './deprecated';
import { isListed } from './generation';
import { saveListed, saveNested } from './markup';
import { limitColumns, migrateToNestedImages } from './pictures';
import { type GalleryAttributes, schema, supports } from './schema';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/gallery',
	title: 'Gallery',
	category: 'media',
	allowedBlocks: ['core/image'],
	description: 'Display multiple images in a rich gallery.',
	keywords: ['images', 'photos'],
	textdomain: 'default',
	attributes: schema,
	providesContext: {
		allowResize: 'allowResize',
		imageCrop: 'imageCrop',
		fixedHeight: 'fixedHeight',
	},
	supports,
	editorStyle: 'vt-block-gallery-editor',
	style: 'vt-block-gallery',
} as const satisfies BlockMetadata;

const SAMPLE = { name: 'core/image', attributes: { url: SAMPLE_PICTURE } };

export const settings: BlockSettings<GalleryAttributes> = {
	icon,
	showsItself: ({ caption }) => hasText(caption),
	example: { attributes: { columns: 2 }, innerBlocks: [SAMPLE, SAMPLE] },
	transforms,
	deprecated,
	// The editor calls this for all galleries when the host changes its setting to galleries of image blocks.
	migrateToNestedImages,
	getUploadChanges: (
		{ columns, images }: GalleryAttributes,
		{ mediaServerId }: { mediaServerId?: unknown },
	) => (mediaServerId ? {} : { columns: limitColumns(columns, images.length) }),
	save: ({ attributes, innerBlocks }) =>
		isListed(attributes.images, innerBlocks?.length ?? 0)
			? saveListed(attributes)
			: saveNested(attributes),
};
