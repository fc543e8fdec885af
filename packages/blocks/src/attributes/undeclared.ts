import type { BlockAttributeSchemas, BlockAttributeValues, BlockType } from '../types';
import { isCommentValue } from './value-types';

/*
 * A stored block can have attributes that its block type doesn't declare: those that sites add, declared ones
 * with a value of another type, such as a number in quotes, and those that only an earlier version could
 * read. They belong to the user's post like all others, so they are saved even if the block was changed. No
 * view and no block type ever sees them: they are stored under a symbol, which is copied along with the other
 * attributes.
 */

const UNDECLARED = Symbol('undeclared attributes');

interface Undeclared {
	/** The block type that the values belong to. They are dropped when the block becomes one of another type. */
	typeName: string;
	values: BlockAttributeValues;
}

type Carrier = { [UNDECLARED]?: Undeclared };

/** Returns the block's attributes that its type doesn't declare. */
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

/** Whether `attributes` has every value of the comment unchanged, and the type declares all of them. */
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

/** Returns the attributes with the changes. A changed attribute replaces an undeclared one of the same name. */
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
