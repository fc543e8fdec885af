import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
} from '@veltrane/blocks';
import { __ } from '@veltrane/i18n';
import { quote as icon } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { Citation, quotedParagraphs } from '../text/quotation';
import { color, typography } from '../text/supports';
import { deprecated } from './deprecated';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/quote',
	title: 'Quote',
	category: 'text',
	description:
		'Give quoted text visual emphasis. "The lamp is lit for those who are not here yet." — Ada Marrow',
	keywords: ['blockquote', 'cite'],
	textdomain: 'default',
	attributes: {
		// The quoted text as markup, in quotes from before it consisted of blocks.
		value: { ...quotedParagraphs, default: '', __experimentalRole: 'content' },
		citation: {
			type: 'rich-text',
			source: 'rich-text',
			selector: 'cite',
			__experimentalRole: 'content',
		},
		textAlign: { type: 'string' },
	},
	supports: {
		anchor: true,
		html: false,
		__experimentalOnEnter: true,
		__experimentalOnMerge: true,
		typography,
		color: { ...color, heading: true },
		layout: { allowEditing: false },
		spacing: { blockGap: true },
		interactivity: { clientNavigation: true },
	},
	styles: [
		{ name: 'default', label: 'Default', isDefault: true },
		{ name: 'plain', label: 'Plain' },
	],
} as const satisfies BlockMetadata;

export type QuoteAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<QuoteAttributes> = {
	splitsInto: ['core/paragraph'],
	icon,
	get example() {
		return {
			attributes: { citation: 'Ada Marrow' },
			innerBlocks: [
				{
					name: 'core/paragraph',
					attributes: { content: __('The lamp is lit for those who are not here yet.') },
				},
			],
		};
	},
	transforms,
	deprecated,
	save({ attributes: { citation, textAlign } }) {
		const { children, ...props } = getInnerBlocksProps(
			getBlockProps({ className: textAlign && `has-text-align-${textAlign}` }),
		);
		return (
			<blockquote {...props}>
				{children as ReactNode}
				<Citation>{citation}</Citation>
			</blockquote>
		);
	},
};
