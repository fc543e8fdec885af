import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';

export const transforms: BlockTransforms = {
	from: [
		{
			type: 'raw',
			schema: { 'vt-block': { attributes: ['data-block'] } },
			isMatch: (element: HtmlElement) => element.getAttribute('data-block') === 'core/nextpage',
			transform: () => createBlock('core/nextpage'),
		},
	],
};
