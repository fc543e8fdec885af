import type { BlockAttributeSchemas, BlockAttributeValues, BlockType } from '../types';
import { isCommentValue } from './value-types';

/*
 * Sites add attributes of their own to blocks, which the phone's block types don't declare, give declared ones
 * values of another type, as a number in quotes, or keep one that only an earlier version could read. They belong
 * to the user's post like all others, so they are written back also when a block has been changed. No view and no
 * block type ever sees them: they travel under a symbol wherever attributes are copied.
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

/** Whether the attributes are all that a comment holds, each with the value that stands there. */
export function isComplete(
	comment: BlockAttributeValues,
	attributes: BlockAttributeValues,
	type: BlockType,
): boolean {
	for (const name in comment) {
		if (attributes[name] !== comment[name] || !(name in type.attributes)) return false;
	}
	return true;
}

export const canRead = (
	schemas: BlockAttributeSchemas = {},
	name: string,
	value: unknown,
): boolean =>
	Object.hasOwn(schemas, name) &&
	(schemas[name]!.source !== undefined || isCommentValue(value, schemas[name]!));

/** The attributes with the changes, which have the last word on what they name. */
export function applyChanges(
	type: BlockType | undefined,
	before: BlockAttributeValues,
	changes: BlockAttributeValues,
): BlockAttributeValues {
	const attributes = { ...before, ...changes };
	const undeclared = type && getUndeclared(type, before);
	if (undeclared) {
		const left = Object.entries(undeclared).filter(([name]) => !Object.hasOwn(changes, name));
		setUndeclared(type, attributes, Object.fromEntries(left));
	}
	return attributes;
}
