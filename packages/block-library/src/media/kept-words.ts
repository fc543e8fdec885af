/** What media has in words, as blocks that follow it where it becomes something without room for them. */
import {
	type Block,
	type RichTextContent,
	createBlock,
	isUnmodifiedDefaultBlock,
} from '@veltrane/blocks';
import { hasText } from './markup';

export const captionAsText = (caption: RichTextContent | undefined): Block[] =>
	hasText(caption) ? [createBlock('core/paragraph', { content: caption })] : [];

/** All that stood in a container, but for texts that nobody has written. */
export const keepWritten = (innerBlocks: readonly Block[]): Block[] =>
	innerBlocks.filter((block) => !isUnmodifiedDefaultBlock(block));
