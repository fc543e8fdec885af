import { type BlockType, hasBlockSupport } from '@veltrane/blocks';
import { declareAttributes } from '../feature';

export const hasLayoutBlockSupport = (type: string | BlockType): boolean =>
	hasBlockSupport(type, 'layout') || hasBlockSupport(type, '__experimentalLayout');

/** How a container arranges its inner blocks. Pages make the classes and styles of it when they are shown. */
export const addLayoutAttribute = (type: BlockType): BlockType =>
	hasLayoutBlockSupport(type) ? declareAttributes(type, { layout: { type: 'object' } }) : type;
