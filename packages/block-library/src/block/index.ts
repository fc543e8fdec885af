import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { store as coreStore } from '@veltrane/core-data';
import { select } from '@veltrane/data';
import { decodeEntities } from '@veltrane/html';
import { symbol as icon } from '@veltrane/icons';
import { deprecated } from './deprecated';

export const metadata = {
	apiVersion: 3,
	name: 'core/block',
	title: 'Pattern',
	category: 'reusable',
	description: 'Reuse this design across your site.',
	keywords: ['reusable'],
	textdomain: 'default',
	attributes: {
		ref: { type: 'number' },
		// The overrides, which are the contents that differ in this copy of the pattern.
		content: { type: 'object' },
	},
	supports: {
		customClassName: false,
		html: false,
		inserter: false,
		renaming: false,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type PatternAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<PatternAttributes> = {
	icon,
	deprecated,
	__experimentalLabel({ ref }, { context }) {
		const pattern =
			context !== 'kind' &&
			ref &&
			select(coreStore).getEditedEntityRecord('postType', 'vt_block', ref);
		return pattern && pattern.title ? decodeEntities(pattern.title) : undefined;
	},
};
