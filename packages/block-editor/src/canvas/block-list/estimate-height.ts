import { type Block, getBlockType } from '@veltrane/blocks';

const LINE_HEIGHT = 24;
const LETTER_WIDTH = 7.5;
const MARGINS = { vertical: 16, horizontal: 32 };
/** Of a block that is neither text nor media, such as a button or a separator. */
const OTHER_HEIGHT = 48;

/** How high the row of a block is likely to be that was never drawn. */
export function estimateHeight({ name, attributes, innerBlocks }: Block, width: number): number {
	const inside = innerBlocks.reduce((sum, block) => sum + estimateHeight(block, width), 0);
	if (attributes.content !== undefined) {
		const perLine = Math.max(1, (width - MARGINS.horizontal) / LETTER_WIDTH);
		const lines = Math.ceil(String(attributes.content).length / perLine) || 1;
		return lines * LINE_HEIGHT + MARGINS.vertical + inside;
	}
	if (inside > 0) {
		return inside;
	}
	const category = getBlockType(name)?.category;
	const isPicture = category === 'media' || category === 'embed';
	return (isPicture ? Math.round((width * 2) / 3) : OTHER_HEIGHT) + MARGINS.vertical;
}
