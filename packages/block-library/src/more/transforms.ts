import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import type { MoreAttributes } from './index';

export const transforms: BlockTransforms<MoreAttributes> = {
	from: [
		{
			type: 'raw',
			schema: {
				'vt-block': { attributes: ['data-block', 'data-custom-text', 'data-no-teaser'] },
			},
			isMatch: (element: HtmlElement) => element.getAttribute('data-block') === 'core/more',
			transform: ({ dataset }: HtmlElement) =>
				createBlock('core/more', {
					customText: dataset.customText,
					noTeaser: dataset.noTeaser === '',
				}),
		},
	],
};
