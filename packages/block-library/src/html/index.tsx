import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	createBlock,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { html as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import { create, getTextContent } from '@veltrane/rich-text';
import type { CodeAttributes } from '../code';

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
	transforms: {
		from: [
			{
				type: 'block',
				blocks: ['core/code'],
				transform: ({ content }: CodeAttributes) =>
					createBlock('core/html', {
						content: getTextContent(create({ html: content ?? '', preserveWhiteSpace: true })),
					}),
			},
		],
		supportedMobileTransforms: [],
	},
	save: ({ attributes: { content } }) => <RawHTML>{content}</RawHTML>,
};
