import { type Block, type BlockTransforms, createBlock } from '@veltrane/blocks';
import { create, join, toHTMLString } from '@veltrane/rich-text';
import type { ParagraphAttributes } from '../paragraph';
import type { HeadingAttributes } from '../heading';
import type { PullquoteAttributes } from './index';

/**
 * Returns a function that turns the quotation and its citation into text blocks with this name. An empty part
 * is left out, but there is always at least one block.
 */
const toTexts =
	(name: string) =>
	({ value, citation }: PullquoteAttributes): Block[] => {
		const texts = [value, citation].filter((text) => text?.length > 0);
		return (texts.length > 0 ? texts : ['']).map((content) => createBlock(name, { content }));
	};

export const transforms: BlockTransforms = {
	from: [
		{
			type: 'block',
			isMultiBlock: true,
			blocks: ['core/paragraph'],
			transform: (paragraphs: readonly ParagraphAttributes[]) =>
				createBlock('core/pullquote', {
					value: toHTMLString({
						value: join(
							paragraphs.map(({ content }) => create({ html: content })),
							'\n',
						),
					}),
					anchor: paragraphs.find(({ anchor }) => anchor)?.anchor,
				}),
		},
		{
			type: 'block',
			blocks: ['core/heading'],
			transform: ({ content, anchor }: HeadingAttributes) =>
				createBlock('core/pullquote', { value: content, anchor }),
		},
	],
	to: ['core/paragraph', 'core/heading'].map((name) => ({
		type: 'block',
		blocks: [name],
		transform: toTexts(name),
	})),
};
