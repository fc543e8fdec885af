import {
	type BlockSupports,
	type BlockType,
	__EXPERIMENTAL_STYLE_PROPERTY as STYLE_PROPERTIES,
	hasBlockSupport,
} from '@veltrane/blocks';

/**
 * Converts the support `lightBlockWrapper`, which older block types declare, to version 2 of the block API,
 * which replaced it.
 */
export const migrateLightBlockWrapper = (type: BlockType): BlockType =>
	(type.apiVersion ?? 1) < 2 && hasBlockSupport(type, 'lightBlockWrapper')
		? { ...type, apiVersion: 2 }
		: type;

const TYPOGRAPHY = Object.values(STYLE_PROPERTIES).flatMap(({ support: [group, name] }) =>
	group === 'typography' && name ? [name] : [],
);

/** Moves typography supports into the group `typography`: older block types declare them outside of it. */
export function groupTypographySupports(type: BlockType): BlockType {
	// The deprecated versions of a block type may have no supports.
	const supports: BlockSupports = type.supports ?? {};
	const names = TYPOGRAPHY.filter((name) => supports[name] !== undefined);
	if (names.length === 0) return type;
	const earlier = Object.fromEntries(names.map((name) => [name, supports[name]]));
	const typography = { ...earlier, ...(supports.typography as object | undefined) };
	return { ...type, supports: { ...supports, typography } };
}
