import { type Block, type BlockAttributeValues, createBlock } from '@veltrane/blocks';
import { readParagraphs } from '../quotation';

/** Makes paragraphs of the text that a quote used to hold as markup. */
export function migrateToQuoteV2({
	value,
	...attributes
}: BlockAttributeValues): [attributes: BlockAttributeValues, innerBlocks: Block[]] {
	const texts = readParagraphs(value || '<p></p>');
	return [attributes, texts.map((content) => createBlock('core/paragraph', { content }))];
}
