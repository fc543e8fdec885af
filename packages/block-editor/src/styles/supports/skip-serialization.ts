import { type BlockType, getBlockSupport } from '@veltrane/blocks';

/**
 * Whether blocks of this type write a feature's values themselves, on an element inside: all of a
 * support such as "color", or just the one feature.
 */
export function shouldSkipSerialization(
	nameOrType: string | BlockType,
	support: string,
	feature?: string,
): boolean {
	const skipped = getBlockSupport(nameOrType, [support, '__experimentalSkipSerialization']);
	return Array.isArray(skipped) ? skipped.includes(feature) : Boolean(skipped);
}
