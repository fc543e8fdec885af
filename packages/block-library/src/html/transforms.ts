import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import { create, getTextContent } from '@veltrane/rich-text';
import type { CodeAttributes } from '../code';
import type { HtmlAttributes } from './index';

export const transforms: BlockTransforms<HtmlAttributes> = {
	from: [
		{
			type: 'block',
			blocks: ['core/code'],
			transform: ({ content }: CodeAttributes) =>
				createBlock('core/html', {
					content: getTextContent(create({ html: content ?? '', preserveWhiteSpace: true })),
				}),
		},
	],
	supportedMobileTransforms: [],
};
