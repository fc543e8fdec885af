import {
	type BlockAttributeSchemas,
	type BlockAttributeValues,
	type BlockType,
	getBlockSupport,
} from '@veltrane/blocks';

/** The props of a block's outermost element. Classes and styles of several features come together in them. */
export interface RootProps {
	className?: string;
	style?: Readonly<Record<string, unknown>>;
	[name: string]: unknown;
}

/** Something that block types of any kind can declare in their supports, and what they get by it. */
export interface BlockSupportFeature {
	hasSupport(nameOrType: string | BlockType): boolean;
	/** The feature has a say in blocks that hold one of these. */
	attributeKeys: readonly string[];
	/** The type with the attributes that its blocks need for the feature. */
	addAttribute(type: BlockType): BlockType;
	/** Adds what the feature saves of a block. The props are made for this one block. */
	addSaveProps(props: RootProps, type: BlockType, attributes: BlockAttributeValues): void;
}

/** The type with the attributes; what it declares itself stays, and gets a type when it has none. */
export function declareAttributes(type: BlockType, schemas: BlockAttributeSchemas): BlockType {
	const attributes = { ...type.attributes };
	for (const [key, schema] of Object.entries(schemas)) {
		const own = attributes[key];
		if (!own?.type) attributes[key] = { ...schema, ...own };
	}
	return { ...type, attributes };
}

/** Those of the attributes that hold something. */
export const pickAttributes = (
	attributes: BlockAttributeValues,
	keys: readonly string[] = [],
): BlockAttributeValues =>
	Object.fromEntries(keys.filter((key) => attributes[key]).map((key) => [key, attributes[key]]));

/** Whether a type has a feature of a support; for "any", one of those that are listed. */
export function hasFeature(
	type: string | BlockType,
	support: string,
	feature: string,
	features: readonly string[],
): boolean {
	const names = feature === 'any' ? features : [feature];
	return (
		getBlockSupport(type, support) === true ||
		names.some((name) => getBlockSupport(type, [support, name]))
	);
}
