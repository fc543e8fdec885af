import { type BlockType, hasBlockSupport } from '@veltrane/blocks';
import { declareAttributes } from '../feature';

export const hasLayoutBlockSupport = (type: string | BlockType): boolean =>
	hasBlockSupport(type, 'layout') || hasBlockSupport(type, '__experimentalLayout');

/**
 * Adds the attribute `layout`, which says how a container arranges its inner blocks. Its classes and styles
 * aren't saved: the site generates them when it shows the page.
 */
export const addLayoutAttribute = (type: BlockType): BlockType =>
	hasLayoutBlockSupport(type) ? declareAttributes(type, { layout: { type: 'object' } }) : type;
