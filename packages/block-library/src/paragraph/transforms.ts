import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import { getTextAlign, readText } from '../text/content';
import type { ParagraphAttributes } from './index';

export const transforms: BlockTransforms<ParagraphAttributes> = {
	from: [
		{
			type: 'raw',
			selector: 'p',
			// Comes after the transforms of other blocks, which handle some paragraphs better.
			priority: 20,
			schema: ({
				phrasingContentSchema,
				isPaste,
			}: {
				phrasingContentSchema: object;
				isPaste: boolean;
			}) => ({
				p: { children: phrasingContentSchema, attributes: isPaste ? [] : ['style', 'id'] },
			}),
			transform(node: HtmlElement) {
				const dir = node.getAttribute('dir')?.toLowerCase();
				return createBlock('core/paragraph', {
					...readText(node),
					align: getTextAlign(node),
					direction: dir === 'ltr' || dir === 'rtl' ? dir : undefined,
				});
			},
		},
	],
};
