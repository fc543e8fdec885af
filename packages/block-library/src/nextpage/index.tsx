import { type BlockMetadata, type BlockSettings, createBlock } from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import { pageBreak as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';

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
	transforms: {
		from: [
			{
				type: 'raw',
				schema: { 'vt-block': { attributes: ['data-block'] } },
				isMatch: ({ dataset }: HtmlElement) => dataset.block === 'core/nextpage',
				transform: () => createBlock('core/nextpage'),
			},
		],
	},
	save: () => <RawHTML>{'<!--nextpage-->'}</RawHTML>,
};
