import { type BlockTransforms, createBlock, getBlockType } from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import type { CodeAttributes } from '../code';
import { isCodeElement } from '../code/transforms';
import { toParagraph, toPreservedText } from '../text/preserved-text';
import type { ParagraphAttributes } from '../paragraph';
import type { PreformattedAttributes } from './index';

export const transforms: BlockTransforms<PreformattedAttributes> = {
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
			isMatch: (node: HtmlElement) =>
				node.nodeName === 'PRE' && !(isCodeElement(node) && getBlockType('core/code')),
			schema: ({ phrasingContentSchema }: { phrasingContentSchema: object }) => ({
				pre: { children: phrasingContentSchema },
			}),
			transform(pre: HtmlElement) {
				// A `code` element around the whole text adds nothing to a preformatted block, so only its
				// content is used.
				const code = isCodeElement(pre) ? pre.children[0]! : undefined;
				const { innerHTML } = code?.attributes.length === 0 ? code : pre;
				return createBlock('core/preformatted', { content: innerHTML });
			},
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
};
