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

/** Returns all addresses in the HTML: those of pictures, players, frames and links. */
const readAddresses = (html: string): string[] =>
	createBody(html)
		.querySelectorAll('[src], [href], object[data]')
		.flatMap((element) =>
			['src', 'href', 'data'].flatMap((name) => element.getAttribute(name) ?? []),
		);

/**
 * Whether the block's saved markup contains all text and addresses of this HTML, which excludes the inner
 * blocks.
 */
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
 * Returns valid blocks to replace an invalid one: a block of the same type with the attributes that could be
 * read. If that would lose text or addresses, the block's HTML is converted to blocks instead.
 */
export function recoverBlock(block: Block): Block[] {
	const { name, innerBlocks, originalContent = '' } = block;
	const [made] = disarmMade([createBlock(name, block.attributes)], [block]);
	const { attributes } = made!;
	const recovered = { ...made!, innerBlocks };
	if (!keepsContent(recovered, originalContent)) {
		return [...rawHandler({ HTML: originalContent }), ...innerBlocks];
	}
	// If the block type saves no inner blocks, they are put after the block.
	return innerBlocks.length === 0 || writesInnerBlocks(name, attributes)
		? [recovered]
		: [createBlock(name, attributes), ...innerBlocks];
}
