import { type Block, type RichTextContent, createBlock } from '@veltrane/blocks';
import { escapeAttribute, escapeHTML } from '@veltrane/markup';
import { isSafeAddress } from '@veltrane/url';

/**
 * Returns an embed as text: its address, and the caption on the next line. The address becomes a link, unless
 * it would run a script.
 */
export function getLinkHtml(url: string, caption?: RichTextContent): string {
	const address = escapeHTML(url);
	const link = isSafeAddress(url) ? `<a href="${escapeAttribute(url)}">${address}</a>` : address;
	const words = String(caption ?? '');
	return words.trim() ? `${link}<br />${words}` : link;
}

/** Replaces an embed by a paragraph with a link to its address. */
export const fallback = (
	url: string,
	onReplace: (blocks: Block[]) => void,
	caption?: RichTextContent,
): void => onReplace([createBlock('core/paragraph', { content: getLinkHtml(url, caption) })]);
