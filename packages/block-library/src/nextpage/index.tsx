import type { BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { pageBreak as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/nextpage',
	title: 'Page Break',
	category: 'design',
	parent: ['core/post-content'],
	description: 'Separate your content into a multi-page experience.',
	keywords: ['next page', 'pagination'],
	textdomain: 'default',
	supports: {
		customClassName: false,
		className: false,
		html: false,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export const settings: BlockSettings = {
	icon,
	example: {},
	transforms,
	save: () => <RawHTML>{'<!--nextpage-->'}</RawHTML>,
};
