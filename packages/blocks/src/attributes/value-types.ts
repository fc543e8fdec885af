import { RichTextData } from '@veltrane/rich-text';

import { isPlainRecord } from '../store/is-plain-record';
import type { BlockAttributeSchema, BlockAttributeValues } from '../types';

/** Whether the value is of the named type; a name that isn't known accepts every value. */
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

/** The value that an attribute has when nobody gave it one. */
export function getDefault(schema: BlockAttributeSchema): unknown {
	if (schema.default !== undefined) return schema.default;
	return schema.type === 'rich-text' ? new RichTextData() : undefined;
}

/** The value, or the default in place of none and of one that the schema doesn't allow. */
export function orDefault(value: unknown, schema: BlockAttributeSchema): unknown {
	// Most values are of their one type, with no list of choices.
	if (typeof value === schema.type && typeof value !== 'object' && !schema.enum) return value;
	const isValid =
		value !== undefined && isValidByType(value, schema.type) && isValidByEnum(value, schema.enum);
	return isValid ? value : getDefault(schema);
}

/** Whether a comment may hold the value: save views rely on the types of a schema, and write a level as part of a tag. */
export const isCommentValue = (value: unknown, { type, enum: choices }: BlockAttributeSchema) =>
	isValidByType(value, type === 'rich-text' ? 'string' : type) && isValidByEnum(value, choices);

/** The HTML as rich text. Some texts keep the white space of their source. */
export const toRichText = (html: string, schema: BlockAttributeSchema): RichTextData =>
	RichTextData.fromHTMLString(html, { preserveWhiteSpace: schema.__unstablePreserveWhiteSpace });

/** The value that stands in the block's comment; rich text stands there as its HTML. */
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
