import { type AttributesByName, type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import { getTextAlign, readText } from '../text/content';
import { getTransformedMetadata, keepContentBinding } from '../text/transformed-metadata';
import type { ParagraphAttributes } from '../paragraph';
import { HEADING_ELEMENTS, LEVELS } from './levels';
import type { HeadingAttributes } from './index';

const transformTo = <Name extends 'core/heading' | 'core/paragraph'>(
	name: Name,
	attributes: Partial<AttributesByName[Name]>,
) =>
	createBlock<string>(name, {
		...attributes,
		metadata: getTransformedMetadata(attributes.metadata, name, keepContentBinding),
	});

export const transforms: BlockTransforms<HeadingAttributes> = {
	from: [
		{
			type: 'block',
			isMultiBlock: true,
			blocks: ['core/paragraph'],
			transform: (paragraphs: readonly ParagraphAttributes[]) =>
				paragraphs.map(({ content, anchor, align, metadata: own }) =>
					transformTo('core/heading', { content, anchor, textAlign: align, metadata: own }),
				),
		},
		{
			type: 'raw',
			selector: HEADING_ELEMENTS,
			schema: ({
				phrasingContentSchema,
				isPaste,
			}: {
				phrasingContentSchema: object;
				isPaste: boolean;
			}) => {
				const element = {
					children: phrasingContentSchema,
					attributes: isPaste ? [] : ['style', 'id'],
				};
				return Object.fromEntries(LEVELS.map((level) => [`h${level}`, element]));
			},
			transform(node: HtmlElement) {
				const textAlign = getTextAlign(node);
				return createBlock('core/heading', {
					...readText(node),
					level: Number(node.localName.slice(1)),
					...(textAlign && { textAlign }),
				});
			},
		},
		...LEVELS.map((level) => ({
			type: 'prefix' as const,
			prefix: '#'.repeat(level),
			transform: (content: string) => createBlock('core/heading', { level, content }),
		})),
		...LEVELS.map((level) => ({
			type: 'enter' as const,
			regExp: new RegExp(`^/(h|H)${level}$`),
			transform: () => createBlock('core/heading', { level }),
		})),
	],
	to: [
		{
			type: 'block',
			isMultiBlock: true,
			blocks: ['core/paragraph'],
			transform: (headings: readonly HeadingAttributes[]) =>
				headings.map(({ content, textAlign, metadata: own }) =>
					transformTo('core/paragraph', { content, align: textAlign, metadata: own }),
				),
		},
	],
};
