import {
	type RichTextContent,
	type Block,
	type BlockTransforms,
	cloneBlock,
	createBlock,
} from '@veltrane/blocks';
import type { ContentSchema } from '@veltrane/html';
import { create, split, toHTMLString } from '@veltrane/rich-text';
import { createListBlockFromDOMElement } from './from-html';
import type { ParagraphAttributes } from '../paragraph';
import { readItem } from '../text/content';

const createItem = (content: RichTextContent): Block => createBlock('core/list-item', { content });

/**
 * Creates list items from texts. A single text becomes one item for each of its lines; several texts become
 * one item each.
 */
function createItems(texts: readonly ParagraphAttributes[]): Block[] {
	const [only] = texts;
	return texts.length === 1
		? split(create({ html: only!.content }), '\n').map((value) =>
				createItem(toHTMLString({ value })),
			)
		: texts.map(({ content }) => createItem(content));
}

/**
 * Converts the items of a list to text blocks with this name, in reading order. Other blocks, which the site
 * may have put into an item, keep their places.
 */
const collectListItemContents = (name: string, blocks: readonly Block[]): Block[] =>
	blocks.flatMap((block) => {
		const { attributes, innerBlocks } = block;
		if (block.name === 'core/list') return collectListItemContents(name, innerBlocks);
		if (block.name !== 'core/list-item') return cloneBlock(block);
		const text = createBlock(name, readItem(attributes));
		return [text, ...collectListItemContents(name, innerBlocks)];
	});

/** Returns the schema for pasted lists. Their items may contain text, and nested lists of any depth. */
function buildListRawSchema({
	phrasingContentSchema,
}: {
	phrasingContentSchema: ContentSchema;
}): ContentSchema {
	const inItems: ContentSchema = { ...phrasingContentSchema };
	const children: ContentSchema = { li: { children: inItems } };
	const lists = {
		ul: { children },
		ol: { attributes: ['type', 'start', 'reversed'], children },
	};
	Object.assign(inItems, lists);
	return lists;
}

export const transforms: BlockTransforms = {
	from: [
		{
			type: 'block',
			isMultiBlock: true,
			blocks: ['core/paragraph', 'core/heading'],
			transform: (texts: readonly ParagraphAttributes[]) =>
				createBlock(
					'core/list',
					// The list gets the first anchor of the texts, so that links to it still work.
					{ anchor: texts.find(({ anchor }) => anchor)?.anchor },
					createItems(texts),
				),
		},
		{
			type: 'raw',
			selector: 'ol,ul',
			schema: buildListRawSchema,
			transform: createListBlockFromDOMElement,
		},
		...['*', '-', '1.', '1)'].map((prefix) => ({
			type: 'prefix' as const,
			prefix,
			transform: (content: string) =>
				createBlock('core/list', { ordered: prefix.startsWith('1') }, [createItem(content)]),
		})),
	],
	to: ['core/paragraph', 'core/heading'].map((name) => ({
		type: 'block',
		blocks: [name],
		transform: (_attributes: unknown, items: readonly Block[]) =>
			collectListItemContents(name, items),
	})),
};
