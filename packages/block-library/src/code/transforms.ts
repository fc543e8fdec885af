import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import { create, toHTMLString } from '@veltrane/rich-text';
import { toFlowingText, toPreservedText } from '../text/preserved-text';
import { getTransformedMetadata } from '../text/transformed-metadata';
import type { ParagraphAttributes } from '../paragraph';
import type { HtmlAttributes } from '../html';
import type { CodeAttributes } from './index';

/** Whether an element is nothing but code. */
export const isCodeElement = ({
	nodeName,
	children,
	firstChild,
	textContent,
}: HtmlElement): boolean =>
	nodeName === 'PRE' &&
	children.length === 1 &&
	firstChild === children[0] &&
	firstChild.nodeName === 'CODE' &&
	textContent.trim() === children[0]!.textContent.trim();

const createCode = (content: string, own: CodeAttributes['metadata']) =>
	createBlock('core/code', { content, metadata: getTransformedMetadata(own, 'core/code') });

export const transforms: BlockTransforms<CodeAttributes> = {
	from: [
		{ type: 'enter', regExp: /^```$/, transform: () => createBlock('core/code') },
		{
			type: 'block',
			blocks: ['core/paragraph'],
			transform: ({ content, metadata: own }: ParagraphAttributes) =>
				createCode(toPreservedText(content), own),
		},
		{
			type: 'block',
			blocks: ['core/html'],
			transform: ({ content, metadata: own }: HtmlAttributes) =>
				createCode(
					toHTMLString({ value: create({ text: content ?? '' }), preserveWhiteSpace: true }),
					own,
				),
		},
		{
			type: 'raw',
			isMatch: isCodeElement,
			schema: { pre: { children: { code: { children: { '#text': {} } } } } },
		},
	],
	to: [
		{
			type: 'block',
			blocks: ['core/paragraph'],
			transform: ({ content, metadata: own }: CodeAttributes) =>
				createBlock('core/paragraph', {
					content: toFlowingText(content),
					metadata: getTransformedMetadata(own, 'core/paragraph'),
				}),
		},
	],
};
