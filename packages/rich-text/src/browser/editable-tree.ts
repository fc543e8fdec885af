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

/** On elements that are no part of the text. */
const ADDED = 'data-rich-text-added';
/** On the element of the innermost format that typed text will carry. */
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

/** The value as the inside of an element that is being edited. */
export function writeEditable(value: RichTextValue, placeholder?: string): string {
	const writer = new EditableWriter(value.activeFormats?.at(-1));
	toTree(value, writer);
	if (!value.text && placeholder) {
		writer.html += placeholderHTML(placeholder);
	}
	// A line shows only when something stands in it.
	return !value.text || value.text.endsWith('\n') ? writer.html + PADDING : writer.html;
}

/** Stand for the ends of the selection while an element is read; no text may hold them. */
const START = '\uFDD0';
const END = '\uFDD1';

/** The node of the copy that stands where `node` stands in the original. */
function counterpart(node: Node, original: Node, copy: Node): Node {
	const { parentNode } = node;
	if (node === original || !parentNode) {
		return copy;
	}
	const index = Array.prototype.indexOf.call(parentNode.childNodes, node);
	return counterpart(parentNode, original, copy).childNodes[index]!;
}

/** A copy in a document of its own, where nothing loads or runs, with the range's ends marked. */
function copyWithEdges(element: Element, range?: Range): Element {
	const document = element.ownerDocument.implementation.createHTMLDocument('');
	const copy = document.importNode(element, true);
	const mark = (container: Node, offset: number, character: string) => {
		const edge = document.createRange();
		edge.setStart(counterpart(container, element, copy), offset);
		edge.insertNode(document.createTextNode(character));
	};
	if (range && element.contains(range.commonAncestorContainer)) {
		// The end first, as its mark doesn't move the start.
		mark(range.endContainer, range.endOffset, END);
		mark(range.startContainer, range.startOffset, START);
	}
	return copy;
}

/** Takes out of the copy what `writeEditable` put in. */
function cleanUp(copy: Element): void {
	for (const element of copy.querySelectorAll(`[${ADDED}]`)) {
		element.remove();
	}
	for (const element of copy.querySelectorAll(`[${FORMAT_BOUNDARY}]`)) {
		element.removeAttribute(FORMAT_BOUNDARY);
	}
	wake(copy);
}

/** The value that an element being edited shows, with the selection that the range makes in it. */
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
	// A browser pads an emptied last line by itself.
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

/** The inline object that was hit, if any. */
export const objectAt = (target: Element): Element | null => target.closest(`img,[${OBJECT}]`);

/** Where in an element being edited a position of its text is. */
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
