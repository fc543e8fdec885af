import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { TagCloudAttributes } from './index';

const blocks = ['core/categories'];

export const transforms: BlockTransforms<TagCloudAttributes> = {
	from: [{ type: 'block', blocks, transform: () => createBlock('core/tag-cloud') }],
	to: [{ type: 'block', blocks, transform: () => createBlock('core/categories') }],
};
