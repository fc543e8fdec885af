import type { BlockAttributeValues, BlockType } from '../types';

/*
 * Sites add attributes of their own to blocks, which the phone's block types don't declare. They belong to
 * the user's post like all others, so they are written back also when a block has been changed. No view
 * and no block type ever sees them: they travel under a symbol wherever attributes are copied.
 */

const UNDECLARED = Symbol('undeclared attributes');

interface Undeclared {
	/** Another type of block takes none of them over. */
	typeName: string;
	values: BlockAttributeValues;
}

type Carrier = { [UNDECLARED]?: Undeclared };

/** What a block of this type has beyond the attributes that the type declares. */
export function getUndeclared(
	{ name }: BlockType,
	attributes: BlockAttributeValues,
): BlockAttributeValues | undefined {
	const undeclared = (attributes as Carrier)[UNDECLARED];
	return undeclared?.typeName === name ? undeclared.values : undefined;
}

export function setUndeclared(
	{ name }: BlockType,
	attributes: BlockAttributeValues,
	values: BlockAttributeValues | undefined,
): void {
	if (values) (attributes as Carrier)[UNDECLARED] = { typeName: name, values };
}

const isDeclared = (name: string, { attributes, deprecated }: BlockType) =>
	Object.hasOwn(attributes, name) ||
	deprecated?.some((version) => Object.hasOwn(version.attributes ?? {}, name));

/** What of a comment's attributes no version of the type knows, now or earlier. */
export function findUndeclared(
	type: BlockType,
	comment: BlockAttributeValues,
): BlockAttributeValues | undefined {
	const found = Object.entries(comment).filter(([name]) => !isDeclared(name, type));
	return found.length > 0 ? Object.fromEntries(found) : undefined;
}
