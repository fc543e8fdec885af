import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	arrayOf,
	earlierVersion,
} from '@veltrane/blocks';
import { postList as icon } from '@veltrane/icons';
import { color, typography } from '../text/supports';

export const metadata = {
	apiVersion: 3,
	name: 'core/latest-posts',
	title: 'Latest Posts',
	category: 'widgets',
	description: 'Display a list of your most recent posts.',
	keywords: ['recent posts'],
	textdomain: 'default',
	attributes: {
		categories: { type: arrayOf<{ id: number }>(), items: { type: 'object' } },
		selectedAuthor: { type: 'number' },
		postsToShow: { type: 'number', default: 5 },
		displayPostContent: { type: 'boolean', default: false },
		displayPostContentRadio: { type: 'string', default: 'excerpt' },
		excerptLength: { type: 'number', default: 55 },
		displayAuthor: { type: 'boolean', default: false },
		displayPostDate: { type: 'boolean', default: false },
		postLayout: { type: 'string', default: 'list' },
		columns: { type: 'number', default: 3 },
		order: { type: 'string', default: 'desc' },
		orderBy: { type: 'string', default: 'date' },
		displayFeaturedImage: { type: 'boolean', default: false },
		featuredImageAlign: { type: 'string', enum: ['left', 'center', 'right'] },
		featuredImageSizeSlug: { type: 'string', default: 'thumbnail' },
		featuredImageSizeWidth: { type: 'number', default: null },
		featuredImageSizeHeight: { type: 'number', default: null },
		addLinkToFeaturedImage: { type: 'boolean', default: false },
	},
	supports: {
		align: true,
		html: false,
		color: {
			...color,
			__experimentalDefaultControls: { background: true, text: true, link: true },
		},
		spacing: { margin: true, padding: true },
		typography,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type LatestPostsAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<LatestPostsAttributes> = {
	icon,
	example: {},
	deprecated: [
		// In this version, there was at most one category, whose id was saved as a text.
		earlierVersion({
			attributes: { ...metadata.attributes, categories: { type: 'string' } },
			// These are today's supports, so that colours and sizes in the comment are kept.
			supports: metadata.supports,
			isEligible: ({ categories }) => typeof categories === 'string' && categories !== '',
			migrate: ({ categories, ...attributes }) => {
				const id = Number(categories);
				return { ...attributes, categories: id ? [{ id }] : undefined };
			},
		}),
	],
};
