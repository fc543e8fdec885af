import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { tag as icon } from '@veltrane/icons';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/tag-cloud',
	title: 'Tag Cloud',
	category: 'widgets',
	description: 'A cloud of your most used tags.',
	textdomain: 'default',
	attributes: {
		numberOfTags: { type: 'number', default: 45, minimum: 1, maximum: 100 },
		taxonomy: { type: 'string', default: 'post_tag' },
		showTagCounts: { type: 'boolean', default: false },
		smallestFontSize: { type: 'string', default: '8pt' },
		largestFontSize: { type: 'string', default: '22pt' },
	},
	styles: [
		{ name: 'default', label: 'Default', isDefault: true },
		{ name: 'outline', label: 'Outline' },
	],
	supports: {
		html: false,
		align: true,
		spacing: { margin: true, padding: true },
		// There is no font size, because the size of a tag depends on how often it is used.
		typography: {
			lineHeight: true,
			__experimentalFontFamily: true,
			__experimentalFontWeight: true,
			__experimentalFontStyle: true,
			__experimentalTextTransform: true,
			__experimentalLetterSpacing: true,
		},
		interactivity: { clientNavigation: true },
	},
	editorStyle: 'vt-block-tag-cloud-editor',
} as const satisfies BlockMetadata;

export type TagCloudAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<TagCloudAttributes> = {
	icon,
	example: {},
	transforms,
};
