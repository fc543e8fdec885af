import { getBlockType, getDefaultBlockName } from '../registration/registry';
import type { Block } from '../types';

/** Whether every attribute of the block still has the value that it has in a new block. */
export function isUnmodifiedBlock({ name, attributes, isValid }: Block): boolean {
	return (
		// An invalid block never counts as unmodified, as it may have content that its attributes don't
		// contain.
		isValid &&
		Object.entries(getBlockType(name)?.attributes ?? {}).every(([key, schema]) => {
			const value: unknown = attributes[key];
			if ('default' in schema) return value === schema.default;
			if (schema.type === 'rich-text') return !(value as { length: number } | undefined)?.length;
			return value === undefined;
		})
	);
}

/** Whether the block is an empty block of the default type, as the editor adds it by itself. */
export function isUnmodifiedDefaultBlock(block: Block): boolean {
	return block.name === getDefaultBlockName() && isUnmodifiedBlock(block);
}
