import type { RichTextContent } from '@veltrane/blocks';
import { type HtmlElement, blocksToLines } from '@veltrane/html';
import { RichTextData } from '@veltrane/rich-text';
import { isTextAligned } from './align';

type Text = { content: RichTextContent };

/** Appends the text of the following block to that of a text block. */
export const mergeContent = ({ content }: Text, { content: added }: Text): Text => ({
	content: `${content ?? ''}${added ?? ''}`,
});

/**
 * Returns the text of a list item for a text block. An item may contain whole paragraphs, which become lines.
 */
export const readItem = ({ content }: Partial<Text>): Text => ({
	content: blocksToLines(String(content ?? '')),
});

/** Returns the attributes of a text block that is created from an element. */
export const readText = (node: HtmlElement): Text & { anchor?: string } => ({
	content: RichTextData.fromHTMLElement(node),
	anchor: node.id || undefined,
});

/** Returns the text alignment of an element's own style, or else of its outdated `align` attribute. */
export function getTextAlign(node: HtmlElement): string | undefined {
	const align = (node.style.textAlign ?? node.getAttribute('align'))?.toLowerCase();
	return isTextAligned({ align }) ? align : undefined;
}
