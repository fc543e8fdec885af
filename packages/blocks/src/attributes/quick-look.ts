import { decodeEntities } from '@veltrane/html';
import { RichTextData } from '@veltrane/rich-text';

import type { BlockAttributeSchema, BlockAttributeValues, BlockType } from '../types';
import { commentValue, orDefault } from './value-types';

/*
 * Most blocks are one element round a text with inline formats, and all that their HTML says of their
 * attributes is that text. For them the markup itself tells what a document tree would.
 */

// Only what a document would write again letter for letter counts as plain.
const TEXT = '[^<>&\\r\\0\\u00a0]*(?:&(?:amp|lt|gt|nbsp);[^<>&\\r\\0\\u00a0]*)*';
const VALUE = '[^"<>&\\r\\0\\u00a0]*(?:&(?:amp|lt|gt|nbsp|quot);[^"<>&\\r\\0\\u00a0]*)*';
const ATTRIBUTES = `(?: [a-z][a-z0-9-]*="${VALUE}")*`;
/** Elements that nest as they are written: no other element's tag ever ends or moves them. */
const INLINE =
	'(abbr|a|bdi|bdo|b|cite|code|del|dfn|em|ins|i|kbd|mark|q|samp|small|span|strong|sub|sup|s|time|u|var)';
const INNER_FORMAT = `<(?!\\4[ >])${INLINE}${ATTRIBUTES}>${TEXT}</\\5>`;
const FORMAT = `<${INLINE}${ATTRIBUTES}>${TEXT}(?:(?:<br>|${INNER_FORMAT})${TEXT})*</\\4>`;
const PLAIN_BLOCK = new RegExp(
	`^<(p|h[1-6]|li|ul|ol)(${ATTRIBUTES})>(${TEXT}(?:(?:<br>|${FORMAT})${TEXT})*)</\\1>$`,
);

/** The block's one element: its tag's name, its attributes as they are written, and its inside. */
type Root = readonly [html: string, tagName: string, attributes: string, inside: string];

interface Step {
	key: string;
	schema: BlockAttributeSchema;
	/** Reads the value from the element; absent where it stands in the comment. */
	read?: (root: Root) => unknown;
}

/** The attributes of a block, as far as its markup is plain enough to tell them without a document tree. */
export function lookAtAttributes(
	type: BlockType,
	html: string,
	commentAttributes: BlockAttributeValues,
): BlockAttributeValues | undefined {
	const root = PLAIN_BLOCK.exec(html) as unknown as Root | null;
	const steps = root && stepsFor(type, root[1]);
	if (!steps) return undefined;
	const attributes: BlockAttributeValues = {};
	for (const { key, schema, read } of steps) {
		const value = orDefault(
			read ? read(root) : commentValue(key, schema, commentAttributes),
			schema,
		);
		if (value !== undefined) attributes[key] = value;
	}
	return attributes;
}

const known = new WeakMap<BlockType, Map<string, readonly Step[] | null>>();

/** How a type's attributes are read from a root element of this name; null where that isn't plain to see. */
function stepsFor(type: BlockType, tagName: string): readonly Step[] | null {
	let steps = known.get(type);
	if (!steps) known.set(type, (steps = new Map()));
	let found = steps.get(tagName);
	if (found === undefined) {
		const all = Object.entries(type.attributes).map(([key, schema]) =>
			stepFor(key, schema, tagName),
		);
		found = all.every((step) => step !== undefined) ? all : null;
		steps.set(tagName, found);
	}
	return found;
}

function stepFor(key: string, schema: BlockAttributeSchema, tagName: string): Step | undefined {
	const { source, selector } = schema;
	if (!source) return { key, schema };
	const isRoot = selector === '*' || selector?.split(',').some((name) => name.trim() === tagName);
	const read = isRoot && readerOf(schema);
	return read ? { key, schema, read } : undefined;
}

function readerOf(schema: BlockAttributeSchema): Step['read'] {
	switch (schema.source) {
		case 'rich-text': {
			const options = { preserveWhiteSpace: schema.__unstablePreserveWhiteSpace };
			return ([, , , innerHTML]) => RichTextData.fromHTMLElement({ innerHTML }, options);
		}
		case 'html':
			// The inside holds inline elements alone, and none of them makes lines.
			return schema.multiline ? () => '' : ([, , , inside]) => inside;
		case 'tag':
			return ([, tagName]) => tagName;
		case 'attribute':
			return schema.type === 'boolean'
				? ([, , attributes]) => attributeIn(attributes, schema.attribute!) !== undefined
				: ([, , attributes]) => attributeIn(attributes, schema.attribute!);
	}
	return undefined;
}

function attributeIn(attributes: string, name: string): string | undefined {
	const start = attributes.indexOf(` ${name}="`);
	if (start < 0) return undefined;
	const from = start + name.length + 3;
	return decodeEntities(attributes.slice(from, attributes.indexOf('"', from)));
}
