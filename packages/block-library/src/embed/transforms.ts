import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { HtmlElement } from '@veltrane/html';
import { getLinkHtml } from './link';
import type { EmbedAttributes } from './index';

export const transforms: BlockTransforms<EmbedAttributes> = {
	from: [
		{
			type: 'raw',
			isMatch: ({ nodeName, textContent }: HtmlElement) =>
				nodeName === 'P' &&
				/^\s*https?:\/\/\S+\s*$/i.test(textContent) &&
				// Two addresses may stand together without a space.
				textContent.match(/https/gi)?.length === 1,
			transform: ({ textContent }: HtmlElement) =>
				createBlock('core/embed', { url: textContent.trim() }),
		},
	],
	to: [
		{
			type: 'block',
			blocks: ['core/paragraph'],
			isMatch: ({ url }: EmbedAttributes) => Boolean(url),
			transform: ({ url = '', caption }: EmbedAttributes) =>
				createBlock('core/paragraph', { content: getLinkHtml(url, caption) }),
		},
	],
};
