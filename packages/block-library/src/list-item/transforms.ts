import { type Block, type BlockTransforms, cloneBlock, createBlock } from '@veltrane/blocks';
import type { ListItemAttributes } from './index';

export const transforms: BlockTransforms<ListItemAttributes> = {
	to: [
		{
			type: 'block',
			blocks: ['core/paragraph'],
			transform: (attributes: ListItemAttributes, lists: readonly Block[]) => [
				createBlock('core/paragraph', attributes),
				...lists.map((list) => cloneBlock(list)),
			],
		},
	],
};
