import type { RichTextContent } from '@veltrane/blocks';
import { type HtmlElement, blocksToLines } from '@veltrane/html';
import { RichTextData } from '@veltrane/rich-text';
import { isTextAligned } from './align';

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

/** The alignment that an element has by its own style, or else by the attribute that stood for it once. */
export function getTextAlign(node: HtmlElement): string | undefined {
	const align = (node.style.textAlign ?? node.getAttribute('align'))?.toLowerCase();
	return isTextAligned({ align }) ? align : undefined;
}
