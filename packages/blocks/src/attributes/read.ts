import { createBody, type HtmlElement } from '@veltrane/html';
import { applyFilters } from '@veltrane/hooks';

import { normalizeBlockType } from '../registration/registry';
import type { BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';
import { matcherFromSource } from './matchers';
import { sanitizeAttributes } from './sanitize';
import { commentValue, orDefault } from './value-types';

/** Reads an attribute from the HTML by its schema's source, without checking the value's type. */
export function parseWithAttributeSchema(
	source: string | HtmlElement,
	schema: BlockAttributeSchema,
): unknown {
	return matcherFromSource(schema)?.(typeof source === 'string' ? createBody(source) : source);
}

/** Reads one attribute of a block. Returns the default if no valid value is found. */
export function getBlockAttribute(
	key: string,
	schema: BlockAttributeSchema,
	body: HtmlElement,
	commentAttributes: BlockAttributeValues | null | undefined,
	innerHTML: string,
): unknown {
	let value: unknown;
	if (!schema.source) value = commentValue(key, schema, commentAttributes);
	else if (schema.source === 'raw') value = innerHTML;
	else value = parseWithAttributeSchema(body, schema);
	return orDefault(value, schema);
}

/** Reads the attributes of a block from its HTML and from the attributes in its comment. */
export function getBlockAttributes(
	nameOrType: string | BlockType,
	innerHTML: string,
	commentAttributes: BlockAttributeValues = {},
): BlockAttributeValues {
	const type = normalizeBlockType(nameOrType);
	const attributes: BlockAttributeValues = {};
	const schemas = type?.attributes ?? {};
	const isSourced = Object.values(schemas).some(({ source }) => source && source !== 'raw');
	const body = createBody(isSourced ? innerHTML : '');
	for (const key in schemas) {
		const value = getBlockAttribute(key, schemas[key]!, body, commentAttributes, innerHTML);
		if (value !== undefined) attributes[key] = value;
	}
	return applyFilters('blocks.getBlockAttributes', attributes, type, innerHTML, commentAttributes);
}

/**
 * Reads the attributes of a block as `getBlockAttributes` does, and converts them to the form that the
 * schemas ask for.
 */
export function readAttributes(
	type: BlockType,
	innerHTML: string,
	commentAttributes: BlockAttributeValues,
): BlockAttributeValues {
	return sanitizeAttributes(type, getBlockAttributes(type, innerHTML, commentAttributes));
}
