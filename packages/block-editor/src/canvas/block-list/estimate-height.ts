import { type Block, flattenBlocks, getBlockType } from '@veltrane/blocks';

const LINE_HEIGHT = 24;
const LETTER_WIDTH = 7.5;
const MARGINS = { vertical: 16, horizontal: 32 };
/** The height of a block that is neither text nor media, such as a button or a separator. */
const OTHER_HEIGHT = 48;

/** Estimates the height of a row that was never rendered. */
export const estimateHeight = (row: Block, width: number): number =>
	flattenBlocks([row]).reduce((height, block) => height + estimateOwnHeight(block, width), 0);

/** Estimates the height of a block without its inner blocks. */
function estimateOwnHeight({ name, attributes, innerBlocks }: Block, width: number): number {
	if (attributes.content !== undefined) {
		const perLine = Math.max(1, (width - MARGINS.horizontal) / LETTER_WIDTH);
		const lines = Math.ceil(String(attributes.content).length / perLine) || 1;
		return lines * LINE_HEIGHT + MARGINS.vertical;
	}
	if (innerBlocks.length > 0) {
		return 0;
	}
	const category = getBlockType(name)?.category;
	const isPicture = category === 'media' || category === 'embed';
	return (isPicture ? Math.round((width * 2) / 3) : OTHER_HEIGHT) + MARGINS.vertical;
}
