import { getBlockType, getDefaultBlockName } from '../registration/registry';
import type { Block } from '../types';

/** Whether every attribute of the block still has the value it had when the block was made. */
export function isUnmodifiedBlock({ name, attributes, isValid }: Block): boolean {
	return (
		// What a damaged block says need not have reached its attributes.
		isValid &&
		Object.entries(getBlockType(name)?.attributes ?? {}).every(([key, schema]) => {
			const value: unknown = attributes[key];
			if ('default' in schema) return value === schema.default;
			if (schema.type === 'rich-text') return !(value as { length: number } | undefined)?.length;
			return value === undefined;
		})
	);
}

/** Whether the block is the empty one that the editor adds by itself. */
export function isUnmodifiedDefaultBlock(block: Block): boolean {
	return block.name === getDefaultBlockName() && isUnmodifiedBlock(block);
}
