import { create } from '../create';
import type { FormatElement } from '../html/element-format';
import { isEmbeddedTag, isVoidTag } from '../html/tags';
import { HTMLWriter } from '../html/to-html-string';
import { toTree } from '../html/to-tree';
import { remove } from '../editing/insert';
import { slice } from '../editing/slice';
import { isFormatEqual } from '../formats/normalise-formats';
import { getTextContent } from '../value';
import type { RichTextFormat, RichTextValue } from '../value';
import { OBJECT, TAG, isActing, wake } from './asleep';

/** The attribute that marks elements that are not part of the text, such as the placeholder. */
const ADDED = 'data-rich-text-added';
/** The attribute that marks the element of the innermost format that typed text will get. */
export const FORMAT_BOUNDARY = 'data-rich-text-format-boundary';

const PADDING = `<br ${ADDED}="">`;

const placeholderHTML = (text: string) => {
	const writer = new HTMLWriter();
	const element = {
		tagName: 'span',
		attributes: {
			[ADDED]: '',
			contenteditable: 'false',
			style: 'position:absolute;pointer-events:none;opacity:0.6',
		},
	};
	writer.open(element);
	writer.text(text);
	writer.close(element);
	return writer.html;
};

class EditableWriter extends HTMLWriter {
	constructor(private readonly boundary: RichTextFormat | undefined) {
		super();
	}

	override open({ tagName, attributes }: FormatElement, format?: RichTextFormat): void {
		const entries = Object.entries(attributes);
		const shown = entries.filter(([name, value]) => !isActing(tagName, name, value));
		if (shown.length < entries.length) {
			const writer = new HTMLWriter();
			writer.open({ tagName, attributes });
			shown.push([TAG, writer.html]);
		}
		if (format && this.boundary && isFormatEqual(format, this.boundary)) {
			shown.push([FORMAT_BOUNDARY, 'true']);
		}
		super.open({ tagName, attributes: Object.fromEntries(shown) });
	}

	override object(element: FormatElement, innerHTML: string): void {
		if (element.tagName === 'img') {
			super.object(element, innerHTML);
			return;
		}
		const writer = new HTMLWriter();
		writer.object(element, innerHTML);
		const hasOwnLook = !isVoidTag(element.tagName) && !isEmbeddedTag(element.tagName);
		this.standIn(writer.html, hasOwnLook ? element.tagName : 'span', innerHTML);
	}

	override comment(text: string): void {
		const writer = new HTMLWriter();
		writer.comment(text);
		this.standIn(writer.html, 'span', '');
	}

	/** Shows an object by its text alone, so that nothing in it loads or runs. */
	private standIn(html: string, tagName: string, innerHTML: string): void {
		const element = { tagName, attributes: { [OBJECT]: html, contenteditable: 'false' } };
		super.open(element);
		this.text(getTextContent(create({ html: innerHTML })));
		this.close(element);
	}
}

/** Returns the HTML that shows the value in an element that is being edited. */
export function writeEditable(value: RichTextValue, placeholder?: string): string {
	const writer = new EditableWriter(value.activeFormats?.at(-1));
	toTree(value, writer);
	if (!value.text && placeholder) {
		writer.html += placeholderHTML(placeholder);
	}
	// A browser shows an empty line only if the line contains an element.
	return !value.text || value.text.endsWith('\n') ? writer.html + PADDING : writer.html;
}

/**
 * Characters that mark the ends of the selection while an element is read. Unicode reserves both, so no text
 * may contain them.
 */
const START = '\uFDD0';
const END = '\uFDD1';

/** Returns the node of the copy that corresponds to `node` of the original. */
function counterpart(node: Node, original: Node, copy: Node): Node {
	const { parentNode } = node;
	if (node === original || !parentNode) {
		return copy;
	}
	const index = Array.prototype.indexOf.call(parentNode.childNodes, node);
	return counterpart(parentNode, original, copy).childNodes[index]!;
}

/**
 * Returns a copy of the element in a document of its own, where nothing loads or runs, with the ends of the
 * range marked.
 */
function copyWithEdges(element: Element, range?: Range): Element {
	const document = element.ownerDocument.implementation.createHTMLDocument('');
	const copy = document.importNode(element, true);
	const mark = (container: Node, offset: number, character: string) => {
		const edge = document.createRange();
		edge.setStart(counterpart(container, element, copy), offset);
		edge.insertNode(document.createTextNode(character));
	};
	if (range && element.contains(range.commonAncestorContainer)) {
		// The end is marked first, as a mark doesn't move the positions before it.
		mark(range.endContainer, range.endOffset, END);
		mark(range.startContainer, range.startOffset, START);
	}
	return copy;
}

/** Removes from the copy what `writeEditable` added. */
function cleanUp(copy: Element): void {
	for (const element of copy.querySelectorAll(`[${ADDED}]`)) {
		element.remove();
	}
	for (const element of copy.querySelectorAll(`[${FORMAT_BOUNDARY}]`)) {
		element.removeAttribute(FORMAT_BOUNDARY);
	}
	wake(copy);
}

/** Returns the value that an edited element shows, with the range as its selection. */
export function readEditable(element: Element, range?: Range): RichTextValue {
	const copy = copyWithEdges(element, range);
	const hasPadding = copy.querySelector(`br[${ADDED}]`) !== null;
	cleanUp(copy);
	let value = create({ element: copy, preserveWhiteSpace: true });
	const take = (edge: string) => {
		const at = value.text.indexOf(edge);
		if (at >= 0) {
			value = remove(value, at, at + 1);
		}
		return at;
	};
	const start = take(START);
	const end = take(END);
	// If the padding of `writeEditable` is missing, the last line break is the browser's own padding of an
	// empty line, and not part of the text.
	const length = value.text.length - (value.text.endsWith('\n') && !hasPadding ? 1 : 0);
	const read = slice(value, 0, length);
	return start < 0 || end < 0
		? read
		: { ...read, start: Math.min(start, length), end: Math.min(end, length) };
}

/** Whether the element is one character of the text: a line break or an object. */
const isOneCharacter = (node: Node): node is Element =>
	node.nodeName === 'BR' ||
	node.nodeName === 'IMG' ||
	(node.nodeType === 1 && (node as Element).hasAttribute(OBJECT));

/** Returns the inline object that contains the target of an event, if there is one. */
export const objectAt = (target: Element): Element | null => target.closest(`img,[${OBJECT}]`);

/** Returns the DOM point in an edited element for a position in its text. */
export function findPosition(
	element: Element,
	position: number,
): [container: Node, offset: number] {
	let left = position;
	const search = (parent: Node): [Node, number] | undefined => {
		let offset = 0;
		for (const node of parent.childNodes) {
			if (node.nodeType === 3) {
				const { length } = node as Text;
				if (left <= length) {
					return [node, left];
				}
				left -= length;
			} else if (isOneCharacter(node)) {
				if (left === 0 || node.hasAttribute(ADDED)) {
					return [parent, offset];
				}
				left--;
			} else {
				const found = search(node);
				if (found) {
					return found;
				}
			}
			offset++;
		}
		return undefined;
	};
	return search(element) ?? [element, element.childNodes.length];
}
