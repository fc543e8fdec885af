import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { category as icon } from '@veltrane/icons';
import { metadata as archives } from '../archives';

export const metadata = {
	apiVersion: 3,
	name: 'core/categories',
	title: 'Categories List',
	category: 'widgets',
	description: 'Display a list of all categories.',
	textdomain: 'default',
	attributes: {
		displayAsDropdown: { type: 'boolean', default: false },
		showHierarchy: { type: 'boolean', default: false },
		showPostCounts: { type: 'boolean', default: false },
		showOnlyTopLevel: { type: 'boolean', default: false },
		showEmpty: { type: 'boolean', default: false },
	},
	supports: archives.supports,
	editorStyle: 'vt-block-categories-editor',
	style: 'vt-block-categories',
} as const satisfies BlockMetadata;

export type CategoriesAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<CategoriesAttributes> = { icon, example: {} };
