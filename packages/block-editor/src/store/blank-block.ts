import { type Block, getBlockType, isUnmodifiedBlock, writesInnerBlocks } from '@veltrane/blocks';
import { hasBackgroundImageValue } from '../styles/supports/features/background';

const takesText = ({ name }: Block): boolean =>
	Object.values(getBlockType(name)?.attributes ?? {}).some(({ type }) => type === 'rich-text');

/**
 * Whether the block can be removed without any loss: it is unmodified and empty, although it could contain
 * text or inner blocks. A separator or a list of posts is never blank, as it is complete from the start.
 */
export const isBlankBlock = (block: Block): boolean =>
	block.innerBlocks.length === 0 &&
	isUnmodifiedBlock(block) &&
	(takesText(block) || writesInnerBlocks(block.name, block.attributes));

/** Whether the block is a text block without any text. Its formatting doesn't matter. */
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

/** Whether a container shows something besides its inner blocks, such as the picture of a cover. */
export const showsItself = ({ name, attributes }: Block): boolean =>
	Boolean(getBlockType(name)?.showsItself?.(attributes)) ||
	hasBackgroundImageValue(attributes.style);

/**
 * Whether readers notice an empty container: by something that it shows, its background or border, or a link
 * that leads to it.
 */
export function showsWhenEmpty(block: Block): boolean {
	const { anchor, backgroundColor, borderColor, gradient, style } = block.attributes;
	const { border, color } = style ?? {};
	const look = [backgroundColor, borderColor, gradient, border, color?.background, color?.gradient];
	return showsItself(block) || Boolean(anchor) || look.some(Boolean);
}
