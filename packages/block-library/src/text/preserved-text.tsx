import { type RichTextContent, type BlockTransform, createBlock } from '@veltrane/blocks';
import { RawHTML } from '@veltrane/markup';
import { type RichTextData, create, toHTMLString } from '@veltrane/rich-text';
import type { ReactNode } from 'react';

/** A formatted text as attributes hold it. */
type Content = string | RichTextData | undefined;

type Text = { content: RichTextContent };

/** The attribute that holds what stands in a `pre` element. */
export const preservedContent = {
	type: 'rich-text',
	source: 'rich-text',
	selector: 'pre',
	__unstablePreserveWhiteSpace: true,
	__experimentalRole: 'content',
} as const;

/** What a block in which white space counts does with the text of the next one: an empty line goes between. */
export const mergeWithEmptyLine = ({ content }: Text, { content: added }: Text): Text => ({
	content: `${content ?? ''}\n\n${added ?? ''}`,
});

/** Any text for a block in which white space counts: it reads there as it did. */
export const toPreservedText = (content: Content): string =>
	toHTMLString({ value: create({ html: content ?? '' }), preserveWhiteSpace: true });

/** The text of such a block for any other one: its lines stay lines. */
export const toFlowingText = (content: Content): string =>
	toHTMLString({ value: create({ html: content ?? '', preserveWhiteSpace: true }) });

export const toParagraph: BlockTransform = {
	type: 'block',
	blocks: ['core/paragraph'],
	transform: (attributes: Text) =>
		createBlock('core/paragraph', { ...attributes, content: toFlowingText(attributes.content) }),
};

/** What a `pre` element saves. */
export function PreservedText({ children }: { children: Content }): ReactNode {
	const html = String(children ?? '');
	// Right after the tag, readers of HTML take a line break for a part of the tag's own line.
	return <RawHTML>{html.startsWith('\n') ? `\n${html}` : html}</RawHTML>;
}
