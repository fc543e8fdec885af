import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import { create, toHTMLString } from '@veltrane/rich-text';
import { toFlowingText, toPreservedText } from '../text/preserved-text';
import type { ParagraphAttributes } from '../paragraph';
import type { HtmlAttributes } from '../html';
import type { CodeAttributes } from './index';

/** Whether an element contains nothing but code. */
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

const media = { attributes: ['src', 'alt', 'controls'] };
/** What is kept of pasted code: everything but its highlighting. */
const inCode = { '#text': {}, br: {}, img: media, audio: media, video: media };

export const transforms: BlockTransforms<CodeAttributes> = {
	from: [
		{ type: 'enter', regExp: /^```$/, transform: () => createBlock('core/code') },
		{
			type: 'block',
			blocks: ['core/paragraph'],
			transform: ({ content }: ParagraphAttributes) =>
				createBlock('core/code', { content: toPreservedText(content) }),
		},
		{
			type: 'block',
			blocks: ['core/html'],
			transform: ({ content }: HtmlAttributes) =>
				createBlock('core/code', {
					content: toHTMLString({
						value: create({ text: content ?? '' }),
						preserveWhiteSpace: true,
					}),
				}),
		},
		{
			type: 'raw',
			isMatch: isCodeElement,
			schema: {
				pre: {
					children: {
						code: { children: { ...inCode, a: { attributes: ['href'], children: inCode } } },
					},
				},
			},
		},
	],
	to: [
		{
			type: 'block',
			blocks: ['core/paragraph'],
			transform: ({ content }: CodeAttributes) =>
				createBlock('core/paragraph', { content: toFlowingText(content) }),
		},
	],
};
