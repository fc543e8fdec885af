import { type BlockType, hasBlockSupport } from '@veltrane/blocks';

/** Earlier block types said in their supports what the second version of the API means. */
export const migrateLightBlockWrapper = (type: BlockType): BlockType =>
	(type.apiVersion ?? 1) < 2 && hasBlockSupport(type, 'lightBlockWrapper')
		? { ...type, apiVersion: 2 }
		: type;
