import type { BlockType } from '../types';

/** The name of a type that may stand in this one. */
export function innerNameOf(
	{ name, allowedBlocks }: BlockType,
	types: readonly BlockType[],
): string {
	const isKnown = (inner: string) => types.some((type) => type.name === inner);
	const child = types.find(({ parent }) => parent?.includes(name));
	return allowedBlocks?.find(isKnown) ?? child?.name ?? 'core/paragraph';
}
