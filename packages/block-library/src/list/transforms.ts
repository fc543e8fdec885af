import {
	type RichTextContent,
	type Block,
	type BlockTransforms,
	createBlock,
} from '@veltrane/blocks';
import type { ContentSchema } from '@veltrane/html';
import { create, split, toHTMLString } from '@veltrane/rich-text';
import { createListBlockFromDOMElement } from './from-html';
import type { ParagraphAttributes } from '../paragraph';

const createItem = (content: RichTextContent): Block => createBlock('core/list-item', { content });

/** One text is an item for each of its lines; several are an item each. */
function createItems(texts: readonly ParagraphAttributes[]): Block[] {
	const [only] = texts;
	return texts.length === 1
		? split(create({ html: only!.content }), '\n').map((value) =>
				createItem(toHTMLString({ value })),
			)
		: texts.map(({ content }) => createItem(content));
}

/** The texts of a list in the order in which they are read. */
function collectListItemContents(
	items: readonly Block[],
	contents: RichTextContent[] = [],
): RichTextContent[] {
	for (const { attributes, innerBlocks } of items) {
		contents.push(attributes.content);
		for (const list of innerBlocks) collectListItemContents(list.innerBlocks, contents);
	}
	return contents;
}

/** Lists in lists of any depth; what stands in an item is text. */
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
					// Links that led to one of the texts lead to the list.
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
			collectListItemContents(items).map((content) => createBlock(name, { content })),
	})),
};
