import type { AttributesOf, BlockMetadata, BlockSettings } from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { html as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/html',
	title: 'Custom HTML',
	category: 'widgets',
	description: 'Add custom HTML code and preview it as you edit.',
	keywords: ['embed'],
	textdomain: 'default',
	attributes: { content: { type: 'string', source: 'raw' } },
	supports: {
		customClassName: false,
		className: false,
		html: false,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type HtmlAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<HtmlAttributes> = {
	icon,
	get example() {
		return {
			attributes: { content: `<marquee>${__('Welcome to the lighthouse!')}</marquee>` },
		};
	},
	transforms,
	save: ({ attributes: { content } }) => <RawHTML>{content}</RawHTML>,
};
