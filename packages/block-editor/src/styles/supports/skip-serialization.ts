import { type BlockType, getBlockSupport } from '@veltrane/blocks';

/**
 * Whether blocks of this type write the styles of a support, such as "color", on an inner element themselves.
 * With `feature`, asks for that feature of the support alone.
 */
export function shouldSkipSerialization(
	nameOrType: string | BlockType,
	support: string,
	feature?: string,
): boolean {
	const skipped = getBlockSupport(nameOrType, [support, '__experimentalSkipSerialization']);
	return Array.isArray(skipped) ? skipped.includes(feature) : Boolean(skipped);
}
