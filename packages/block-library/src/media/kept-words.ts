/** What media has in words, as blocks that follow it where it becomes something without room for them. */
import { type Block, type RichTextContent, createBlock } from '@veltrane/blocks';
import { hasText } from './markup';

export const captionAsText = (caption: RichTextContent | undefined): Block[] =>
	hasText(caption) ? [createBlock('core/paragraph', { content: caption })] : [];

/**
 * Also one that was styled, as a cover's title is before anybody types it. One with metadata may get its text
 * from the site.
 */
const isEmptyText = ({ name, attributes: { anchor, content, metadata } }: Block): boolean =>
	name === 'core/paragraph' && !hasText(content) && !anchor && !metadata;

/** All that stood in a container, but for texts that nobody has written. */
export const keepWritten = (innerBlocks: readonly Block[]): Block[] =>
	innerBlocks.filter((block) => !isEmptyText(block));
