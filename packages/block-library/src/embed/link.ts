import { type Block, type RichTextContent, createBlock } from '@veltrane/blocks';
import { escapeAttribute, escapeHTML } from '@veltrane/markup';
import { isSafeAddress } from '@veltrane/url';

/**
 * What is left of an embed in a text: its address, which leads there unless it would run, and its caption on the
 * next line.
 */
export function getLinkHtml(url: string, caption?: RichTextContent): string {
	const address = escapeHTML(url);
	const link = isSafeAddress(url) ? `<a href="${escapeAttribute(url)}">${address}</a>` : address;
	const words = String(caption ?? '');
	return words.trim() ? `${link}<br />${words}` : link;
}

/** Has a paragraph with a link take the place of an embed. */
export const fallback = (
	url: string,
	onReplace: (blocks: Block[]) => void,
	caption?: RichTextContent,
): void => onReplace([createBlock('core/paragraph', { content: getLinkHtml(url, caption) })]);
