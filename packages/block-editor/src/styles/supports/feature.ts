import {
	type BlockAttributeSchemas,
	type BlockAttributeValues,
	type BlockType,
	getBlockSupport,
} from '@veltrane/blocks';

/** The props of a block's outermost element. Several features may add classes and styles to them. */
export interface RootProps {
	className?: string;
	style?: Readonly<Record<string, unknown>>;
	[name: string]: unknown;
}

/**
 * A feature that block types switch on in their supports, such as colours. It gives them attributes, and
 * props on their saved element.
 */
export interface BlockSupportFeature {
	hasSupport(nameOrType: string | BlockType): boolean;
	/** The attributes that the feature saves. A block that has none of them set is saved without the feature. */
	attributeKeys: readonly string[];
	/** Returns the block type with the attributes that the feature needs. */
	addAttribute(type: BlockType): BlockType;
	/**
	 * Adds what the feature saves of a block to the props of its outermost element. The props object may be
	 * changed, as it belongs to this one block.
	 */
	addSaveProps(props: RootProps, type: BlockType, attributes: BlockAttributeValues): void;
}

/**
 * Adds attributes to a block type. An attribute that the type declares itself stays, but gets a `type` if it
 * has none.
 */
export function declareAttributes(type: BlockType, schemas: BlockAttributeSchemas): BlockType {
	const attributes = { ...type.attributes };
	for (const [key, schema] of Object.entries(schemas)) {
		const own = attributes[key];
		if (!own?.type) attributes[key] = { ...schema, ...own };
	}
	return { ...type, attributes };
}

/** Returns those of the attributes that have a truthy value. */
export const pickAttributes = (
	attributes: BlockAttributeValues,
	keys: readonly string[] = [],
): BlockAttributeValues =>
	Object.fromEntries(keys.filter((key) => attributes[key]).map((key) => [key, attributes[key]]));

/**
 * Whether a block type has a feature of a support. The feature "any" stands for any of the listed `features`.
 */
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
