import {
	type BlockAttributeValues,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
	createBlock,
} from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { preformatted as icon } from '@veltrane/icons';
import { isCodeElement } from '../code';
import {
	PreservedText,
	mergeWithEmptyLine,
	preservedContent,
	toParagraph,
	toPreservedText,
} from '../preserved-text';
import { typography } from '../text-supports';

export const metadata: BlockMetadata = {
	apiVersion: 3,
	name: 'core/preformatted',
	title: 'Preformatted',
	category: 'text',
	description: 'Add text that respects your spacing and tabs, and also allows styling.',
	textdomain: 'default',
	attributes: {
		content: preservedContent,
	},
	supports: {
		anchor: true,
		color: {
			gradients: true,
			__experimentalDefaultControls: { background: true, text: true },
		},
		spacing: { padding: true, margin: true },
		typography,
		interactivity: { clientNavigation: true },
	},
};

export const settings: BlockSettings = {
	icon,
	get example() {
		return {
			attributes: {
				content: __(
					'EXT. LIGHTHOUSE – DAWN\nThe lamp turns once more and goes out.\nBelow, a boat waits for the tide.',
				),
			},
		};
	},
	transforms: {
		from: [
			{
				type: 'block',
				blocks: ['core/code'],
				transform: ({ content, anchor }: BlockAttributeValues) =>
					createBlock('core/preformatted', { content, anchor }),
			},
			{
				type: 'block',
				blocks: ['core/paragraph'],
				transform: ({ content, anchor }: BlockAttributeValues) =>
					createBlock('core/preformatted', { content: toPreservedText(content), anchor }),
			},
			{
				type: 'raw',
				isMatch: (node: HtmlElement) => node.nodeName === 'PRE' && !isCodeElement(node),
				schema: ({ phrasingContentSchema }: { phrasingContentSchema: object }) => ({
					pre: { children: phrasingContentSchema },
				}),
			},
		],
		to: [
			toParagraph,
			{
				type: 'block',
				blocks: ['core/code'],
				transform: (attributes: BlockAttributeValues) => createBlock('core/code', attributes),
			},
		],
	},
	merge: mergeWithEmptyLine,
	save: ({ attributes: { content } }) => (
		<pre {...getBlockProps()}>
			<PreservedText>{content}</PreservedText>
		</pre>
	),
};
