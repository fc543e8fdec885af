import {
	formatTypes,
	getFormatType,
	getFormatTypeForBareElement,
	getFormatTypeForClassName,
} from '../formats/format-types';
import type { FormatType } from '../formats/format-types';
import type { RichTextFormat } from '../value';
import { isBlockTag, isEmbeddedTag, isVoidTag } from './tags';

export type Attributes = Readonly<Record<string, string>>;

export interface FormatElement {
	readonly tagName: string;
	readonly attributes: Attributes;
}

/** The format type of the objects that stand for HTML comments. */
export const COMMENT = '#comment';

function findType(tagName: string, className: string | undefined): FormatType | undefined {
	const types = formatTypes();
	const marked = className ? getFormatTypeForClassName(types, className) : undefined;
	return marked?.tagName === tagName ? marked : getFormatTypeForBareElement(types, tagName);
}

/** Returns the key under which formats of this type keep an HTML attribute. */
function keyOf(type: FormatType, attribute: string): string {
	for (const key in type.attributes) {
		if (type.attributes[key] === attribute) {
			return key;
		}
	}
	return attribute;
}

/** Returns the HTML attribute that a key of this type's formats stands for. */
const attributeOf = ({ attributes }: FormatType, key: string): string =>
	attributes && Object.hasOwn(attributes, key) ? attributes[key]! : key;

const withoutClass = (className: string, own: string) =>
	className
		.split(' ')
		.filter((name) => name && name !== own)
		.join(' ');

/** Returns the format that an element stands for. `elementOf` converts it back. */
export function formatOf(tagName: string, attributes?: Attributes): RichTextFormat {
	const type = findType(tagName, attributes?.class);
	if (!type) {
		return attributes ? { type: tagName, attributes } : { type: tagName };
	}
	const named: Record<string, string> = {};
	let isBare = true;
	for (const attribute in attributes) {
		let value = attributes[attribute]!;
		if (attribute === 'class' && type.className !== null) {
			value = withoutClass(value, type.className);
			if (!value) {
				continue;
			}
		}
		const key = keyOf(type, attribute);
		if (attributeOf(type, key) !== attribute) {
			// The attribute has the same name as the key of another attribute, so only a format for the plain
			// element can keep it.
			return { type: tagName, attributes };
		}
		named[key] = value;
		isBare = false;
	}
	return isBare ? { type: type.name } : { type: type.name, attributes: named };
}

/**
 * Returns the element that a format is written as, or undefined if the format's type is no longer registered.
 */
export function elementOf({ type: name, attributes }: RichTextFormat): FormatElement | undefined {
	const type = getFormatType(formatTypes(), name);
	if (!type) {
		return name.includes('/') ? undefined : { tagName: name, attributes: attributes ?? {} };
	}
	const named: Record<string, string> = {};
	for (const key in attributes) {
		named[attributeOf(type, key)] = attributes[key]!;
	}
	if (type.className !== null) {
		const others = withoutClass(named.class ?? '', type.className);
		named.class = others ? `${type.className} ${others}` : type.className;
	}
	return { tagName: type.tagName, attributes: named };
}

/** Whether the element is one object in the text, and not a format of the text inside it. */
export function isObject(tagName: string, format: RichTextFormat): boolean {
	return (
		isVoidTag(tagName) ||
		isEmbeddedTag(tagName) ||
		getFormatType(formatTypes(), format.type)?.object === true
	);
}

/**
 * Whether the element has a meaning even without text in it, such as an anchor that links point at, an icon
 * drawn by its class or an empty cell between others.
 */
export function standsWithoutText({ type: name, attributes }: RichTextFormat): boolean {
	const known = getFormatType(formatTypes(), name)?.attributes;
	return (
		isBlockTag(name) ||
		Object.keys(attributes ?? {}).some((key) => !known || !Object.hasOwn(known, key))
	);
}
