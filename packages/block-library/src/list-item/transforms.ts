import { type Block, type BlockTransforms, cloneBlock, createBlock } from '@veltrane/blocks';
import { readItem } from '../text/content';
import type { ListItemAttributes } from './index';

export const transforms: BlockTransforms<ListItemAttributes> = {
	to: [
		{
			type: 'block',
			blocks: ['core/paragraph'],
			transform: (attributes: ListItemAttributes, lists: readonly Block[]) => [
				createBlock('core/paragraph', { ...attributes, ...readItem(attributes) }),
				...lists.map((list) => cloneBlock(list)),
			],
		},
	],
};
