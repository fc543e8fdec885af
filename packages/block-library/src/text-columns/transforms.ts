import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { TextColumnsAttributes } from './index';

export const isWide = (width?: string): boolean => width === 'wide' || width === 'full';

export const transforms: BlockTransforms<TextColumnsAttributes> = {
	to: [
		{
			type: 'block',
			blocks: ['core/columns'],
			transform: ({ className, content, width }: TextColumnsAttributes) =>
				createBlock(
					'core/columns',
					{ align: isWide(width) ? width : undefined, className },
					content.map(({ children }) =>
						createBlock('core/column', {}, [createBlock('core/paragraph', { content: children })]),
					),
				),
		},
	],
};
