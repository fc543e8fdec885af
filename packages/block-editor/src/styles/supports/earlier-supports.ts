import {
	type BlockSupports,
	type BlockType,
	__EXPERIMENTAL_STYLE_PROPERTY as STYLE_PROPERTIES,
	hasBlockSupport,
} from '@veltrane/blocks';

/** Earlier block types said in their supports what the second version of the API means. */
export const migrateLightBlockWrapper = (type: BlockType): BlockType =>
	(type.apiVersion ?? 1) < 2 && hasBlockSupport(type, 'lightBlockWrapper')
		? { ...type, apiVersion: 2 }
		: type;

const TYPOGRAPHY = Object.values(STYLE_PROPERTIES).flatMap(({ support: [group, name] }) =>
	group === 'typography' && name ? [name] : [],
);

/** What is supported of a text's type had no group of its own at first. */
export function groupTypographySupports(type: BlockType): BlockType {
	// Earlier versions of a type may have none.
	const supports: BlockSupports = type.supports ?? {};
	const names = TYPOGRAPHY.filter((name) => supports[name] !== undefined);
	if (names.length === 0) return type;
	const earlier = Object.fromEntries(names.map((name) => [name, supports[name]]));
	const typography = { ...earlier, ...(supports.typography as object | undefined) };
	return { ...type, supports: { ...supports, typography } };
}
