import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
	__unstableGetInnerBlocksProps as getInnerBlocksProps,
} from '@veltrane/blocks';
import { listItem as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import type { ReactNode } from 'react';
import { mergeContent } from '../text/content';
import { spacing, typography } from '../text/supports';
import { transforms } from './transforms';

export const metadata = {
	apiVersion: 3,
	name: 'core/list-item',
	title: 'List item',
	category: 'text',
	parent: ['core/list'],
	allowedBlocks: ['core/list'],
	description: 'Create a list item.',
	textdomain: 'default',
	attributes: {
		placeholder: { type: 'string' },
		content: {
			type: 'rich-text',
			source: 'rich-text',
			selector: 'li',
			__experimentalRole: 'content',
		},
	},
	supports: {
		className: false,
		__experimentalSelector: '.vt-block-list > li',
		splitting: true,
		spacing,
		typography,
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type ListItemAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<ListItemAttributes> = {
	icon,
	transforms,
	merge: mergeContent,
	save({ attributes: { content } }) {
		const { children, ...props } = getInnerBlocksProps(getBlockProps());
		return (
			<li {...props}>
				<RawHTML>{content}</RawHTML>
				{children as ReactNode}
			</li>
		);
	},
};
