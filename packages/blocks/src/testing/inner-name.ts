import type { BlockType } from '../types';

/** Returns the name of a block type that is allowed inside this one. */
export function innerNameOf(
	{ name, allowedBlocks }: BlockType,
	types: readonly BlockType[],
): string {
	const isKnown = (inner: string) => types.some((type) => type.name === inner);
	const child = types.find(({ parent }) => parent?.includes(name));
	return allowedBlocks?.find(isKnown) ?? child?.name ?? 'core/paragraph';
}
