import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	createBlock,
} from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import { more as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';

export const metadata = {
	apiVersion: 3,
	name: 'core/more',
	title: 'More',
	category: 'design',
	description: 'Content before this block will be shown in the excerpt on your archives page.',
	keywords: ['read more'],
	textdomain: 'default',
	attributes: {
		customText: { type: 'string', default: '' },
		noTeaser: { type: 'boolean', default: false },
	},
	supports: {
		customClassName: false,
		className: false,
		html: false,
		multiple: false,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type MoreAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<MoreAttributes> = {
	icon,
	example: {},
	__experimentalLabel({ customText, metadata: own }, { context }) {
		return context === 'list-view'
			? own?.name
			: context === 'accessibility'
				? customText
				: undefined;
	},
	transforms: {
		from: [
			{
				type: 'raw',
				schema: {
					'vt-block': { attributes: ['data-block', 'data-custom-text', 'data-no-teaser'] },
				},
				isMatch: ({ dataset }: HtmlElement) => dataset.block === 'core/more',
				transform: ({ dataset }: HtmlElement) =>
					createBlock('core/more', {
						customText: dataset.customText,
						noTeaser: dataset.noTeaser === '',
					}),
			},
		],
	},
	save: ({ attributes: { customText, noTeaser } }) => (
		<RawHTML>
			{`<!--more${customText && ` ${customText}`}-->${noTeaser ? '\n<!--noteaser-->' : ''}`}
		</RawHTML>
	),
};
