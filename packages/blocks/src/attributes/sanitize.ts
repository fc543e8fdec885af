import { RichTextData } from '@veltrane/rich-text';

import { getBlockType } from '../registration/registry';
import type { BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';
import { getUndeclared, setUndeclared } from './undeclared';
import { getDefault, toRichText } from './value-types';

/**
 * Returns the attributes as the block type declares them: without undeclared ones, with defaults for missing
 * ones, and with texts in the form that their schema asks for. Throws if the block type isn't registered.
 */
export function __experimentalSanitizeBlockAttributes(
	name: string,
	attributes: BlockAttributeValues,
): BlockAttributeValues {
	const type = getBlockType(name);
	if (!type) throw new Error(`Block type '${name}' is not registered.`);
	return sanitizeAttributes(type, attributes);
}

/** Does the same as `__experimentalSanitizeBlockAttributes`, for a block type that the caller has. */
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
	// With the sources `node` and `children`, the value is a list of nodes, as in the earliest block types. A
	// lone text becomes such a list.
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

/** Returns the names of a block type's attributes, or only of those with the given role. */
export function __experimentalGetBlockAttributesNamesByRole(name: string, role?: string): string[] {
	const schemas = Object.entries(getBlockType(name)?.attributes ?? {});
	return schemas
		.filter(([, schema]) => !role || schema.__experimentalRole === role)
		.map(([key]) => key);
}
