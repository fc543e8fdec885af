import { hasFilter } from '@veltrane/hooks';

import { readAttributes } from '../attributes/read';
import { orDefault } from '../attributes/value-types';
import type { BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';

export type AttributeReader = (html: string, comment: BlockAttributeValues) => BlockAttributeValues;

/** Matches the start tag of an element that stays the first element of a parsed document, whatever follows. */
const START_TAG = /^<(?:div|figure|section)(?: [a-z-]+="[^"]*")*>/;

const isInComment = ({ source, type }: BlockAttributeSchema) => !source && type !== 'rich-text';

const isInStartTag = ({ source, selector, type }: BlockAttributeSchema) =>
	source === 'attribute' && selector === '*' && type === 'string';

/**
 * Returns a function that reads the attributes of this type's blocks in one post. Containers have all
 * attributes in their comment and their start tag. So their HTML is parsed only if the start tag has an HTML
 * attribute that the block type reads.
 */
export function createAttributeReader(type: BlockType): AttributeReader {
	const readAll: AttributeReader = (html, comment) => readAttributes(type, html, comment);
	const schemas = Object.entries(type.attributes);
	const isPlain = schemas.every(([, schema]) => isInComment(schema) || isInStartTag(schema));
	if (!isPlain || hasFilter('blocks.getBlockAttributes')) return readAll;

	const inComment = new Map(schemas.filter(([, schema]) => isInComment(schema)));
	const inTag = schemas.flatMap(([, schema]) =>
		isInStartTag(schema) ? ` ${schema.attribute}=` : [],
	);
	let defaults: BlockAttributeValues | undefined;
	return (html, comment) => {
		const startTag = START_TAG.exec(html)?.[0];
		if (!startTag) return readAll(html, comment);
		const ofTag = inTag.some((name) => startTag.includes(name))
			? readAll(startTag, {})
			: (defaults ??= readAll(startTag, {}));
		// The attributes are copied by `Object.assign`, as script engines handle an object more slowly if it
		// is created by a spread and then gets more members.
		const attributes = Object.assign({}, ofTag);
		for (const key in comment) {
			const schema = inComment.get(key);
			const value = schema && orDefault(comment[key], schema);
			if (value !== undefined) attributes[key] = value;
		}
		return attributes;
	};
}
