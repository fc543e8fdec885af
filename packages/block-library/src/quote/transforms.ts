import {
	type RichTextContent,
	type Block,
	type BlockTransforms,
	cloneBlock,
	createBlock,
} from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import type { PullquoteAttributes } from '../pullquote';
import type { QuoteAttributes } from './index';

const createParagraph = (content: RichTextContent): Block =>
	createBlock('core/paragraph', { content });

/** Returns the blocks of a quote without the quote, and its citation as a paragraph. */
function ungroup({ citation }: QuoteAttributes, innerBlocks: readonly Block[]): Block[] {
	return citation?.length > 0 ? [...innerBlocks, createParagraph(citation)] : [...innerBlocks];
}

const isParagraph = ({ name }: Block): boolean => name === 'core/paragraph';

const QUOTABLE_ALONE = ['core/paragraph', 'core/heading', 'core/list', 'core/pullquote'];

/** Returns the attributes that quotes and pullquotes share. */
const pickShared = ({ citation, anchor, fontSize, style }: Omit<PullquoteAttributes, 'value'>) => ({
	citation,
	anchor,
	fontSize,
	style,
});

export const transforms: BlockTransforms<QuoteAttributes> = {
	from: [
		{
			type: 'block',
			blocks: ['core/pullquote'],
			transform: ({ value, ...pullquote }: PullquoteAttributes) =>
				createBlock('core/quote', pickShared(pullquote), [createParagraph(value)]),
		},
		{
			type: 'prefix',
			prefix: '>',
			transform: (content: string) => createBlock('core/quote', {}, [createParagraph(content)]),
		},
		{
			type: 'raw',
			selector: 'blockquote',
			schema: { blockquote: { children: '*' } },
			transform: (
				{ innerHTML }: HtmlElement,
				toBlocks: (request: { HTML: string; mode: 'BLOCKS' }) => Block[],
			) => createBlock('core/quote', {}, toBlocks({ HTML: innerHTML, mode: 'BLOCKS' })),
		},
		{
			type: 'block',
			isMultiBlock: true,
			blocks: ['*'],
			isMatch: (_attributes: unknown, blocks: readonly Block[]) =>
				blocks.length === 1
					? QUOTABLE_ALONE.includes(blocks[0]!.name)
					: blocks.every(({ name }) => name !== 'core/quote'),
			__experimentalConvert: (blocks: readonly Block[]) =>
				createBlock(
					'core/quote',
					{},
					blocks.map((block) => cloneBlock(block, {}, block.innerBlocks)),
				),
		},
	],
	to: [
		{
			type: 'block',
			blocks: ['core/pullquote'],
			isMatch: (_attributes: unknown, { innerBlocks }: Block) => innerBlocks.every(isParagraph),
			transform: (quote: QuoteAttributes, innerBlocks: readonly Block[]) =>
				createBlock('core/pullquote', {
					...pickShared(quote),
					value: innerBlocks.map(({ attributes }) => String(attributes.content ?? '')).join('<br>'),
				}),
		},
		{
			type: 'block',
			blocks: ['core/paragraph'],
			// From a quote that contains only a heading or a list, no paragraph would result.
			isMatch: ({ citation }: QuoteAttributes, { innerBlocks }: Block) =>
				citation?.length > 0 || innerBlocks.some(isParagraph),
			transform: ungroup,
		},
		{
			type: 'block',
			blocks: ['core/group'],
			transform: (quote: QuoteAttributes, innerBlocks: readonly Block[]) =>
				createBlock('core/group', { anchor: quote.anchor }, ungroup(quote, innerBlocks)),
		},
	],
	ungroup,
};
