import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { comment as icon } from '@veltrane/icons';
import { typography } from '../text/supports';

export const metadata = {
	apiVersion: 3,
	name: 'core/latest-comments',
	title: 'Latest Comments',
	category: 'widgets',
	description: 'Display a list of your most recent comments.',
	keywords: ['recent comments'],
	textdomain: 'default',
	attributes: {
		commentsToShow: { type: 'number', default: 5, minimum: 1, maximum: 100 },
		displayAvatar: { type: 'boolean', default: true },
		displayDate: { type: 'boolean', default: true },
		displayExcerpt: { type: 'boolean', default: true },
	},
	supports: {
		align: true,
		html: false,
		spacing: { margin: true, padding: true },
		typography,
		interactivity: { clientNavigation: true },
	},
	editorStyle: 'vt-block-latest-comments-editor',
	style: 'vt-block-latest-comments',
} as const satisfies BlockMetadata;

export type LatestCommentsAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<LatestCommentsAttributes> = { icon, example: {} };
