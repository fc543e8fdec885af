import { type Block, createBlock } from '@veltrane/blocks';
import { createBody } from '@veltrane/html';
import { getTextAlign, readText } from '../text/content';

/** Converts a quote whose text was saved as markup to one that contains paragraphs. */
export function migrateToQuoteV2<Quote extends { value: string }>({
	value,
	...attributes
}: Quote): [attributes: Omit<Quote, 'value'>, innerBlocks: Block[]] {
	const paragraphs = createBody(value || '<p></p>').children.map((node) =>
		createBlock('core/paragraph', {
			...readText(node),
			align: getTextAlign(node),
			className: node.className || undefined,
		}),
	);
	return [attributes, paragraphs];
}
