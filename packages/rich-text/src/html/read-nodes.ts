import { isValidAttributeName } from '@veltrane/markup';
import { COMMENT, formatOf, isObject } from './element-format';
import type { Attributes } from './element-format';
import type { ValueBuilder } from './value-builder';

/**
 * The properties that reading needs of a document's nodes. Those of a browser and of the package `html` both
 * have them.
 */
export interface ReadableNode {
	readonly nodeType: number;
	readonly nodeName: string;
	readonly nodeValue: string | null;
	readonly nextSibling: ReadableNode | null;
}

export interface ReadableElement extends ReadableNode {
	readonly firstChild: ReadableNode | null;
	readonly attributes: ArrayLike<{ readonly name: string; readonly value: string }>;
	readonly innerHTML: string;
}

/**
 * An element that is nested deeper than this is read as an object, so that endlessly nested markup takes no
 * more time than its length.
 */
const MAX_DEPTH = 100;

function readAttributes({ attributes }: ReadableElement): Attributes | undefined {
	let read: Record<string, string> | undefined;
	for (let index = 0; index < attributes.length; index++) {
		const { name, value } = attributes[index]!;
		// Leaves out names that can't be written as HTML. The attributes of damaged markup can have such
		// names.
		if (isValidAttributeName(name)) (read ??= {})[name] = value;
	}
	return read;
}

/** Reads the child nodes of a document's element into the builder. */
export function readNodes({ firstChild }: ReadableElement, builder: ValueBuilder): void {
	for (let node = firstChild; node; node = node.nextSibling) {
		if (node.nodeType === 3) {
			builder.addText(node.nodeValue ?? '');
		} else if (node.nodeType === 8) {
			builder.addObject({ type: COMMENT, innerHTML: node.nodeValue ?? '' });
		} else if (node.nodeType === 1) {
			readElement(node as ReadableElement, builder);
		}
	}
}

function readElement(element: ReadableElement, builder: ValueBuilder): void {
	const tagName = element.nodeName.toLowerCase();
	const format = formatOf(tagName, readAttributes(element));
	if (tagName === 'br') {
		builder.addLineBreak(format.attributes && format);
	} else if (isObject(tagName, format) || builder.depth >= MAX_DEPTH) {
		const { innerHTML } = element;
		builder.addObject(innerHTML ? { ...format, innerHTML } : format);
	} else {
		builder.open(format);
		readNodes(element, builder);
		builder.close();
	}
}
