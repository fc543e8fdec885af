import { createBody, type HtmlElement } from '@veltrane/html';
import { applyFilters } from '@veltrane/hooks';

import { normalizeBlockType } from '../registration/registry';
import type { BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';
import { matcherFromSource } from './matchers';
import { sanitizeAttributes } from './sanitize';
import { commentValue, orDefault } from './value-types';

/** What the schema's source reads in the HTML, whatever type it has. */
export function parseWithAttributeSchema(
	source: string | HtmlElement,
	schema: BlockAttributeSchema,
): unknown {
	return matcherFromSource(schema)?.(typeof source === 'string' ? createBody(source) : source);
}

/** One attribute of a block; its default when nothing fitting was found. */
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

/** The attributes of a block, read from its HTML and from those that its comment held. */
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

/** The same, in the form in which blocks of this type hold them. */
export function readAttributes(
	type: BlockType,
	innerHTML: string,
	commentAttributes: BlockAttributeValues,
): BlockAttributeValues {
	return sanitizeAttributes(type, getBlockAttributes(type, innerHTML, commentAttributes));
}
