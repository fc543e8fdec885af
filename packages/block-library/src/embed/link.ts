import { type Block, type RichTextContent, createBlock } from '@veltrane/blocks';
import { escapeAttribute, escapeHTML } from '@veltrane/markup';

/** What is left of an embed in a text: a link to its address, and its caption on the next line. */
export function getLinkHtml(url: string, caption?: RichTextContent): string {
	const link = `<a href="${escapeAttribute(url)}">${escapeHTML(url)}</a>`;
	const words = String(caption ?? '');
	return words.trim() ? `${link}<br />${words}` : link;
}

/** Has a paragraph with a link take the place of an embed. */
export const fallback = (
	url: string,
	onReplace: (blocks: Block[]) => void,
	caption?: RichTextContent,
): void => onReplace([createBlock('core/paragraph', { content: getLinkHtml(url, caption) })]);
