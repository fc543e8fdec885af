import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { blockTable as icon } from '@veltrane/icons';
import { deprecated } from './deprecated';
import { save } from './markup';
import { attributes, supports } from './schema';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/table',
	title: 'Table',
	category: 'text',
	description: 'Create structured content in rows and columns to display information.',
	textdomain: 'default',
	attributes,
	supports,
	styles: [
		{ name: 'regular', label: 'Default', isDefault: true },
		{ name: 'stripes', label: 'Stripes' },
	],
	editorStyle: 'vt-block-table-editor',
	style: 'vt-block-table',
} as const satisfies BlockMetadata;

export type TableAttributes = AttributesOf<typeof metadata.attributes>;

const rowOf = (tag: string, ...texts: string[]) => ({
	cells: texts.map((content) => ({ content, tag })),
});

export const settings: BlockSettings<TableAttributes> = {
	icon,
	get example() {
		return {
			attributes: {
				head: [rowOf('th', __('Version'), __('Name'), __('Release Date'))],
				body: [
					rowOf('td', '1.2', 'Lighthouse', __('June 3')),
					rowOf('td', '1.1', 'Harbour', __('March 18')),
					rowOf('td', '1.0', 'Dunes', __('January 9')),
				],
			},
			viewportWidth: 450,
		};
	},
	transforms,
	deprecated,
	save,
};
