import { type RichTextContent, type BlockTransform, createBlock } from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { type RichTextData, create, toHTMLString } from '@veltrane/rich-text';
import type { ReactNode } from 'react';

/** The value of a rich-text attribute. */
type Content = string | RichTextData | undefined;

type Text = { content: RichTextContent };

/** The schema of a text that is saved in a `pre` element. */
export const preservedContent = {
	type: 'rich-text',
	source: 'rich-text',
	selector: 'pre',
	__unstablePreserveWhiteSpace: true,
	__experimentalRole: 'content',
} as const;

/** Appends the text of the following block to a text whose white space is preserved, after an empty line. */
export const mergeWithEmptyLine = ({ content }: Text, { content: added }: Text): Text => ({
	content: `${content ?? ''}\n\n${added ?? ''}`,
});

/** Converts an ordinary text to one whose white space is preserved, so that it looks the same. */
export const toPreservedText = (content: Content): string =>
	toHTMLString({ value: create({ html: content ?? '' }), preserveWhiteSpace: true });

/**
 * Converts a text whose white space is preserved to an ordinary one. Its line breaks are kept, except for one at
 * the end, which isn't shown.
 */
export const toFlowingText = (content: Content): string => {
	const html = String(content ?? '').replace(/\n$/, '');
	return toHTMLString({ value: create({ html, preserveWhiteSpace: true }) });
};

export const toParagraph: BlockTransform = {
	type: 'block',
	blocks: ['core/paragraph'],
	transform: (attributes: Text) =>
		createBlock('core/paragraph', { ...attributes, content: toFlowingText(attributes.content) }),
};

/** The content of a `pre` element. */
export function PreservedText({ children }: { children: Content }): ReactNode {
	const html = String(children ?? '');
	// HTML parsers ignore a line break right after the `pre` tag, so a first line break is written twice.
	return <RawHTML>{html.startsWith('\n') ? `\n${html}` : html}</RawHTML>;
}
