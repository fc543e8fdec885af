import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import { type HtmlElement, isTextContent } from '@veltrane/html';
import { getLinkHtml } from './link';
import type { EmbedAttributes } from './index';

export const transforms: BlockTransforms<EmbedAttributes> = {
	from: [
		{
			type: 'raw',
			isMatch: (node: HtmlElement) =>
				node.nodeName === 'P' &&
				/^\s*https?:\/\/\S+\s*$/i.test(node.textContent) &&
				// An embed would lose a second line or a picture.
				!/<br\b[^>]*>(?:\s|<[^>]*>)*[^<\s]/i.test(node.innerHTML) &&
				node.querySelectorAll('*').every(isTextContent) &&
				// A link may show only the beginning of its address.
				node
					.querySelectorAll('a')
					.every((link) => link.getAttribute('href') === node.textContent.trim()) &&
				// Two addresses may follow each other without a space.
				node.textContent.match(/https/gi)?.length === 1,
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
