import { type Block, getBlockType, isUnmodifiedBlock, writesInnerBlocks } from '@veltrane/blocks';
import { hasBackgroundImageValue } from '../styles/supports/features/background';

const takesText = ({ name }: Block): boolean =>
	Object.values(getBlockType(name)?.attributes ?? {}).some(({ type }) => type === 'rich-text');

/**
 * Whether nobody misses the block: it is as it was made, and nothing stands in it where something could. A line
 * across the page or a list of posts says all that it says from the start.
 */
export const isBlankBlock = (block: Block): boolean =>
	block.innerBlocks.length === 0 &&
	isUnmodifiedBlock(block) &&
	(takesText(block) || writesInnerBlocks(block.name, block.attributes));

/** Whether the block is a line in which nothing is written, however that is to look. */
export function isEmptyLine({ name, attributes, innerBlocks, isValid }: Block): boolean {
	const type = getBlockType(name);
	const isText = isValid && innerBlocks.length === 0 && Boolean(type?.merge);
	return (
		isText &&
		Object.entries(type!.attributes).every(
			([key, schema]) => schema.type !== 'rich-text' || !String(attributes[key] ?? ''),
		)
	);
}

/** Whether a container has something to show that doesn't stand in it, as a cover has its picture. */
export const showsItself = ({ name, attributes }: Block): boolean =>
	Boolean(getBlockType(name)?.showsItself?.(attributes)) ||
	hasBackgroundImageValue(attributes.style);

/** Whether readers notice a container in which nothing stands: by what it shows, its ground or edge, or a link to it. */
export function showsWhenEmpty(block: Block): boolean {
	const { anchor, backgroundColor, borderColor, gradient, style } = block.attributes;
	const { border, color } = style ?? {};
	const look = [backgroundColor, borderColor, gradient, border, color?.background, color?.gradient];
	return showsItself(block) || Boolean(anchor) || look.some(Boolean);
}
