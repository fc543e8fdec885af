/** What media has in words, as blocks that follow it where it becomes something without room for them. */
import { type Block, type RichTextContent, createBlock } from '@veltrane/blocks';
import { escapeAttribute, escapeHTML } from '@veltrane/markup';
import { hasText } from './markup';

export const captionAsText = (caption: RichTextContent | undefined): Block[] =>
	hasText(caption) ? [createBlock('core/paragraph', { content: caption })] : [];

interface PictureWords {
	alt?: string;
	title?: string;
	href?: string;
	linkDestination?: string;
}

/** A picture's description, its title, and where it leads, unless that is only to its own file or page. */
export function pictureAsText({ alt, title, href, linkDestination = '' }: PictureWords): Block[] {
	const isOwnLink = href && !['media', 'attachment'].includes(linkDestination);
	const link = isOwnLink && `<a href="${escapeAttribute(href)}">${escapeHTML(title || href)}</a>`;
	return [escapeHTML(alt ?? ''), link || escapeHTML(title ?? '')].flatMap(captionAsText);
}

/**
 * Also one that was styled, as a cover's title is before anybody types it. One with metadata may get its text
 * from the site.
 */
const isEmptyText = ({ name, attributes: { anchor, content, metadata } }: Block): boolean =>
	name === 'core/paragraph' && !hasText(content) && !anchor && !metadata;

/** All that stood in a container, but for texts that nobody has written. */
export const keepWritten = (innerBlocks: readonly Block[]): Block[] =>
	innerBlocks.filter((block) => !isEmptyText(block));
