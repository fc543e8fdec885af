import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
	createBlock,
} from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { preformatted as icon } from '@veltrane/icons';
import { type CodeAttributes, isCodeElement } from '../code';
import {
	PreservedText,
	mergeWithEmptyLine,
	preservedContent,
	toParagraph,
	toPreservedText,
} from '../text/preserved-text';
import { typography } from '../text/supports';
import type { ParagraphAttributes } from '../paragraph';

export const metadata = {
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
} as const satisfies BlockMetadata;

export type PreformattedAttributes = AttributesOf<typeof metadata.attributes>;

export const settings: BlockSettings<PreformattedAttributes> = {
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
				transform: ({ content, anchor }: CodeAttributes) =>
					createBlock('core/preformatted', { content, anchor }),
			},
			{
				type: 'block',
				blocks: ['core/paragraph'],
				transform: ({ content, anchor }: ParagraphAttributes) =>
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
				transform: (attributes: PreformattedAttributes) => createBlock('core/code', attributes),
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
