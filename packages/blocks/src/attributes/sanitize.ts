import { RichTextData } from '@veltrane/rich-text';

import { getBlockType } from '../registration/registry';
import type { BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';
import { getUndeclared, setUndeclared } from './undeclared';
import { getDefault, toRichText } from './value-types';

/**
 * The attributes as the block type declares them: unknown ones dropped, absent ones with their
 * default, texts in the form their schema asks for. Throws for a block type that isn't registered.
 */
export function __experimentalSanitizeBlockAttributes(
	name: string,
	attributes: BlockAttributeValues,
): BlockAttributeValues {
	const type = getBlockType(name);
	if (!type) throw new Error(`Block type '${name}' is not registered.`);
	return sanitizeAttributes(type, attributes);
}

/** The same for a type at hand. */
export function sanitizeAttributes(
	type: BlockType,
	attributes: BlockAttributeValues,
): BlockAttributeValues {
	const schemas = type.attributes;
	const sanitized: BlockAttributeValues = {};
	for (const key in schemas) {
		const value = sanitize(attributes[key], schemas[key]!);
		if (value !== undefined) sanitized[key] = value;
	}
	setUndeclared(type, sanitized, getUndeclared(type, attributes));
	return sanitized;
}

function sanitize(given: unknown, schema: BlockAttributeSchema): unknown {
	const value = given === undefined ? getDefault(schema) : convert(given, schema);
	if (schema.source !== 'node' && schema.source !== 'children') return value;
	// Lists of nodes, as the earliest block types had them.
	if (typeof value === 'string') return [value];
	return Array.isArray(value) ? value : [];
}

function convert(value: unknown, schema: BlockAttributeSchema): unknown {
	const { type } = schema;
	if (type === 'rich-text') {
		if (value instanceof RichTextData) return value;
		return typeof value === 'string' ? toRichText(value, schema) : undefined;
	}
	return type === 'string' && value instanceof RichTextData ? value.toHTMLString() : value;
}

/** The names of a block type's attributes; with a role, of those that play it. */
export function __experimentalGetBlockAttributesNamesByRole(name: string, role?: string): string[] {
	const schemas = Object.entries(getBlockType(name)?.attributes ?? {});
	return schemas
		.filter(([, schema]) => !role || schema.__experimentalRole === role)
		.map(([key]) => key);
}
