import { type Block, type BlockTransforms, createBlock } from '@veltrane/blocks';
import { create, join, toHTMLString } from '@veltrane/rich-text';
import type { ParagraphAttributes } from '../paragraph';
import type { HeadingAttributes } from '../heading';
import type { PullquoteAttributes } from './index';

/** The quotation and who said it, as blocks of text; what is empty makes none, but there is always one. */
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
