import { type Block, getBlockType, isUnmodifiedBlock } from '@veltrane/blocks';
import { hasBackgroundImageValue } from '../styles/supports/features/background';

/** Whether nobody misses the block: it is as it was made, and nothing stands in it. */
export const isBlankBlock = (block: Block): boolean =>
	block.innerBlocks.length === 0 && isUnmodifiedBlock(block);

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
