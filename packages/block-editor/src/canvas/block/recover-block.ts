import {
	type Block,
	createBlock,
	getSaveContent,
	rawHandler,
	writesInnerBlocks,
} from '@veltrane/blocks';
import { createBody } from '@veltrane/html';

const readText = (html: string): string => createBody(html).textContent.replace(/\s+/g, '');

/** Whether the block writes every word that stands in the HTML, around its inner blocks. */
function keepsText({ name, attributes }: Block, html: string): boolean {
	try {
		return readText(getSaveContent(name, attributes)).includes(readText(html));
	} catch {
		return false;
	}
}

/**
 * Valid blocks in the place of one whose HTML isn't what its type writes: the same kind of block, made of
 * what could be read of it, or blocks made of its HTML where words would be lost otherwise.
 */
export function recoverBlock({
	name,
	attributes,
	innerBlocks,
	originalContent = '',
}: Block): Block[] {
	const recovered = createBlock(name, attributes, innerBlocks);
	if (!keepsText(recovered, originalContent)) {
		return [...rawHandler({ HTML: originalContent }), ...innerBlocks];
	}
	// Blocks that got into one which holds none follow it.
	return innerBlocks.length === 0 || writesInnerBlocks(name, attributes)
		? [recovered]
		: [createBlock(name, attributes), ...innerBlocks];
}
