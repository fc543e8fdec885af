import {
	type AttributesOf,
	type BlockMetadata,
	type BlockSettings,
	__unstableGetBlockProps as getBlockProps,
	createBlock,
} from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import { __ } from '@veltrane/i18n';
import { code as icon } from '@veltrane/icons';
import { RawHTML } from '@veltrane/markup';
import { type RichTextData, create, toHTMLString } from '@veltrane/rich-text';
import { mergeWithEmptyLine, toFlowingText, toPreservedText } from '../text/preserved-text';
import { getTransformedMetadata } from '../text/transformed-metadata';
import { typography } from '../text/supports';
import { escape } from './escape';
import type { ParagraphAttributes } from '../paragraph';
import type { HtmlAttributes } from '../html';

export const metadata = {
	apiVersion: 3,
	name: 'core/code',
	title: 'Code',
	category: 'text',
	description: 'Display code snippets that respect your spacing and tabs.',
	textdomain: 'default',
	attributes: {
		content: {
			type: 'rich-text',
			source: 'rich-text',
			selector: 'code',
			__unstablePreserveWhiteSpace: true,
		},
	},
	supports: {
		align: ['wide'],
		anchor: true,
		typography,
		spacing: {
			margin: ['top', 'bottom'],
			padding: true,
			__experimentalDefaultControls: { margin: false, padding: false },
		},
		__experimentalBorder: {
			radius: true,
			color: true,
			width: true,
			style: true,
			__experimentalDefaultControls: { width: true, color: true },
		},
		color: {
			text: true,
			background: true,
			gradients: true,
			__experimentalDefaultControls: { background: true, text: true },
		},
		interactivity: { clientNavigation: true },
	},
} as const satisfies BlockMetadata;

export type CodeAttributes = AttributesOf<typeof metadata.attributes>;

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

const toSavedText = (content: string | RichTextData | undefined): string | undefined =>
	typeof content === 'string' ? content : content?.toHTMLString({ preserveWhiteSpace: true });

export const settings: BlockSettings<CodeAttributes> = {
	icon,
	get example() {
		return {
			attributes: {
				content: __(
					'// The lamp is lit at dusk.\n// It turns until the sun is up,\n// and then it rests.\n// Nobody has ever seen it rest.\nlamp.turn();',
				),
			},
		};
	},
	transforms: {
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
	},
	merge: mergeWithEmptyLine,
	save: ({ attributes: { content } }) => (
		<pre {...getBlockProps()}>
			<code>
				<RawHTML>{escape(toSavedText(content))}</RawHTML>
			</code>
		</pre>
	),
};
