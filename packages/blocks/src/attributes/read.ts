import { createBody, type HtmlElement } from '@veltrane/html';
import { applyFilters } from '@veltrane/hooks';
import { RichTextData } from '@veltrane/rich-text';

import { normalizeBlockType } from '../registry';
import type { BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';
import { matcherFromSource } from './matchers';
import { getDefault } from './sanitize';
import { isValidByEnum, isValidByType } from './value-types';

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
	const value = readValue(key, schema, body, commentAttributes, innerHTML);
	const isValid =
		value !== undefined && isValidByType(value, schema.type) && isValidByEnum(value, schema.enum);
	return isValid ? value : getDefault(schema);
}

function readValue(
	key: string,
	schema: BlockAttributeSchema,
	body: HtmlElement,
	commentAttributes: BlockAttributeValues | null | undefined,
	innerHTML: string,
): unknown {
	if (schema.source === 'raw') return innerHTML;
	if (schema.source) return parseWithAttributeSchema(body, schema);
	const value: unknown = commentAttributes?.[key];
	// In a comment's JSON rich text is its HTML.
	return schema.type === 'rich-text' && typeof value === 'string'
		? RichTextData.fromHTMLString(value)
		: value;
}

/** The attributes of a block, read from its HTML and from those that its comment held. */
export function getBlockAttributes(
	nameOrType: string | BlockType,
	innerHTML: string,
	commentAttributes: BlockAttributeValues = {},
): BlockAttributeValues {
	const type = normalizeBlockType(nameOrType);
	const body = createBody(innerHTML);
	const attributes: BlockAttributeValues = {};
	for (const [key, schema] of Object.entries(type?.attributes ?? {})) {
		const value = getBlockAttribute(key, schema, body, commentAttributes, innerHTML);
		if (value !== undefined) attributes[key] = value;
	}
	return applyFilters('blocks.getBlockAttributes', attributes, type, innerHTML, commentAttributes);
}
