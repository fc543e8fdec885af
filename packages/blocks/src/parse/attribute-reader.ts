import { hasFilter } from '@veltrane/hooks';

import { readAttributes } from '../attributes/read';
import { orDefault } from '../attributes/value-types';
import type { BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';

export type AttributeReader = (html: string, comment: BlockAttributeValues) => BlockAttributeValues;

/** The start tag of an element that stays the first of a document, whatever follows. */
const START_TAG = /^<(?:div|figure|section)(?: [a-z-]+="[^"]*")*>/;

const isInComment = ({ source, type }: BlockAttributeSchema) => !source && type !== 'rich-text';

const isInStartTag = ({ source, selector, type }: BlockAttributeSchema) =>
	source === 'attribute' && selector === '*' && type === 'string';

/**
 * Reads the attributes of one type's blocks in one post. A container holds all of them in its comment
 * and its start tag: only a tag that names one of them needs a document, and the rest is in the comment.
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
		// Not spread: a spread copy that grows gets a shape of its own, which slows all who read it.
		const attributes = Object.assign({}, ofTag);
		for (const key in comment) {
			const schema = inComment.get(key);
			const value = schema && orDefault(comment[key], schema);
			if (value !== undefined) attributes[key] = value;
		}
		return attributes;
	};
}
