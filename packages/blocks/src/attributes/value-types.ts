import { RichTextData } from '@veltrane/rich-text';

import { isPlainRecord } from '../store/is-plain-record';
import type { BlockAttributeSchema, BlockAttributeValues } from '../types';

/** Whether the value has the named type. With an unknown type name, every value is accepted. */
export function isOfType(value: unknown, type: string): boolean {
	switch (type) {
		case 'rich-text':
			return value instanceof RichTextData;
		case 'string':
		case 'boolean':
			return typeof value === type;
		case 'number':
		case 'integer':
			return typeof value === 'number';
		case 'object':
			return isPlainRecord(value);
		case 'array':
			return Array.isArray(value);
		case 'null':
			return value === null;
		default:
			return true;
	}
}

export function isOfTypes(value: unknown, types: readonly string[]): boolean {
	return types.some((type) => isOfType(value, type));
}

export function isValidByType(value: unknown, type: BlockAttributeSchema['type']): boolean {
	if (type === undefined) return true;
	return typeof type === 'string' ? isOfType(value, type) : isOfTypes(value, type);
}

export function isValidByEnum(value: unknown, choices: BlockAttributeSchema['enum']): boolean {
	return !Array.isArray(choices) || choices.includes(value);
}

/** Returns the value of an attribute that was never set. */
export function getDefault(schema: BlockAttributeSchema): unknown {
	if (schema.default !== undefined) return schema.default;
	return schema.type === 'rich-text' ? new RichTextData() : undefined;
}

/** Returns the value, or the default if there is no value or the schema doesn't allow it. */
export function orDefault(value: unknown, schema: BlockAttributeSchema): unknown {
	// A shortcut for most values: the schema has a single type, which fits, and no list of choices.
	if (typeof value === schema.type && typeof value !== 'object' && !schema.enum) return value;
	const isValid =
		value !== undefined && isValidByType(value, schema.type) && isValidByEnum(value, schema.enum);
	return isValid ? value : getDefault(schema);
}

/**
 * Whether the schema allows the value in a block's comment. Save views rely on that, for example when they
 * write a heading's level as part of its tag.
 */
export const isCommentValue = (value: unknown, { type, enum: choices }: BlockAttributeSchema) =>
	isValidByType(value, type === 'rich-text' ? 'string' : type) && isValidByEnum(value, choices);

/** Converts HTML to rich text. The schema decides whether white space is kept as it is. */
export const toRichText = (html: string, schema: BlockAttributeSchema): RichTextData =>
	RichTextData.fromHTMLString(html, { preserveWhiteSpace: schema.__unstablePreserveWhiteSpace });

/** Returns the value in the block's comment. Rich text stands there as HTML, and is converted. */
export function commentValue(
	key: string,
	schema: BlockAttributeSchema,
	commentAttributes: BlockAttributeValues | null | undefined,
): unknown {
	const value: unknown = commentAttributes?.[key];
	return schema.type === 'rich-text' && typeof value === 'string'
		? toRichText(value, schema)
		: value;
}
