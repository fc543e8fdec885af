import { type Block, createBlock } from '@veltrane/blocks';
import { readParagraphs } from '../text/quotation';

/** Makes paragraphs of the text that a quote used to hold as markup. */
export function migrateToQuoteV2<Quote extends { value: string }>({
	value,
	...attributes
}: Quote): [attributes: Omit<Quote, 'value'>, innerBlocks: Block[]] {
	const texts = readParagraphs(value || '<p></p>');
	return [attributes, texts.map((content) => createBlock('core/paragraph', { content }))];
}
