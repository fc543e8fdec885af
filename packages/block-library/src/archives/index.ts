import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { archive as icon } from '@veltrane/icons';
import { spacing, typography } from '../text/supports';

export const metadata = {
	apiVersion: 3,
	name: 'core/archives',
	title: 'Archives',
	category: 'widgets',
	description: 'Display a date archive of your posts.',
	textdomain: 'default',
	attributes: {
		displayAsDropdown: { type: 'boolean', default: false },
		showLabel: { type: 'boolean', default: true },
		showPostCounts: { type: 'boolean', default: false },
		type: { type: 'string', default: 'monthly' },
	},
	supports: {
		align: true,
		html: false,
		spacing,
		typography,
		interactivity: { clientNavigation: true },
	},
	editorStyle: 'vt-block-archives-editor',
} as const satisfies BlockMetadata;

export type ArchivesAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<ArchivesAttributes> = { icon, example: {} };
