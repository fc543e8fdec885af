import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { mediaAndText as icon } from '@veltrane/icons';
import { SAMPLE_PICTURE } from '../media/sample-picture';
import { completeRow } from './choose-media';
import { deprecated } from './deprecated';
import { saveRow } from './markup';
import { earlierSupports, schema } from './schema';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/media-text',
	title: 'Media & Text',
	category: 'media',
	description: 'Set media and words side-by-side for a richer layout.',
	keywords: ['image', 'video'],
	textdomain: 'default',
	attributes: schema,
	usesContext: ['postId', 'postType'],
	supports: {
		...earlierSupports,
		color: { ...earlierSupports.color, heading: true },
		interactivity: { clientNavigation: true },
	},
	editorStyle: 'vt-block-media-text-editor',
	style: 'vt-block-media-text',
} as const satisfies BlockMetadata;

export type MediaTextAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<MediaTextAttributes> = {
	icon,
	completeUpload: completeRow,
	showsItself: ({ mediaUrl, useFeaturedImage }) => Boolean(mediaUrl || useFeaturedImage),
	get example() {
		return {
			viewportWidth: 601,
			attributes: { mediaType: 'image', mediaUrl: SAMPLE_PICTURE },
			innerBlocks: [__('The sun comes up behind the harbour.'), __('The tide comes in.')].map(
				(content) => ({ name: 'core/paragraph', attributes: { content } }),
			),
		};
	},
	transforms,
	deprecated,
	save: ({ attributes }) => saveRow(attributes),
};
