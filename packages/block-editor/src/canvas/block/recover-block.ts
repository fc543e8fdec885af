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

/** The addresses of its pictures, players and frames. */
const readMedia = (html: string): string[] =>
	createBody(html)
		.querySelectorAll('[src], object[data]')
		.map((element) => element.getAttribute('src') ?? element.getAttribute('data')!);

/** Whether the block writes all words and media that stand in the HTML, around its inner blocks. */
function keepsContent({ name, attributes }: Block, html: string): boolean {
	try {
		const saved = getSaveContent(name, attributes);
		const media = readMedia(saved);
		return (
			readText(saved).includes(readText(html)) &&
			readMedia(html).every((address) => media.includes(address))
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
