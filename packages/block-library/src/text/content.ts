import type { RichTextContent } from '@veltrane/blocks';
import { type HtmlElement, blocksToLines } from '@veltrane/html';
import { RichTextData } from '@veltrane/rich-text';

type Text = { content: RichTextContent };

/** What any block with one text does with the text of the next one. */
export const mergeContent = ({ content }: Text, { content: added }: Text): Text => ({
	content: `${content ?? ''}${added ?? ''}`,
});

/** The text of a list's item, which may hold whole paragraphs, for a block that is one itself. */
export const readItem = ({ content }: Partial<Text>): Text => ({
	content: blocksToLines(String(content ?? '')),
});

/** What a block with one text takes of the element that it is made of. */
export const readText = (node: HtmlElement): Text & { anchor?: string } => ({
	content: RichTextData.fromHTMLElement(node),
	anchor: node.id || undefined,
});

const ALIGNMENT = /(?:^|;)\s*text-align\s*:\s*(left|center|right)\s*(?:;|$)/i;

/** The alignment that an element has by its own style. */
export const getTextAlign = (node: HtmlElement): string | undefined =>
	ALIGNMENT.exec(node.getAttribute('style') ?? '')?.[1]?.toLowerCase();
