import {
	type Block,
	createBlock,
	disarmMade,
	getSaveContent,
	rawHandler,
	writesInnerBlocks,
} from '@veltrane/blocks';
import { createBody } from '@veltrane/html';

const readText = (html: string): string => createBody(html).textContent.replace(/\s+/g, '');

/** The addresses of its pictures, players and frames, and those that it links to. */
const readAddresses = (html: string): string[] =>
	createBody(html)
		.querySelectorAll('[src], [href], object[data]')
		.flatMap((element) =>
			['src', 'href', 'data'].flatMap((name) => element.getAttribute(name) ?? []),
		);

/** Whether the block writes all words and addresses that stand in the HTML, around its inner blocks. */
function keepsContent({ name, attributes }: Block, html: string): boolean {
	try {
		const saved = getSaveContent(name, attributes);
		const addresses = readAddresses(saved);
		return (
			readText(saved).includes(readText(html)) &&
			readAddresses(html).every((address) => addresses.includes(address))
		);
	} catch {
		return false;
	}
}

/**
 * Valid blocks in the place of one whose HTML isn't what its type writes: the same kind of block, made of
 * what could be read of it, or blocks made of its HTML where something in it would be lost otherwise.
 */
export function recoverBlock(block: Block): Block[] {
	const { name, innerBlocks, originalContent = '' } = block;
	const [made] = disarmMade([createBlock(name, block.attributes)], [block]);
	const { attributes } = made!;
	const recovered = { ...made!, innerBlocks };
	if (!keepsContent(recovered, originalContent)) {
		return [...rawHandler({ HTML: originalContent }), ...innerBlocks];
	}
	// Blocks that got into one which holds none follow it.
	return innerBlocks.length === 0 || writesInnerBlocks(name, attributes)
		? [recovered]
		: [createBlock(name, attributes), ...innerBlocks];
}
