import type { RichTextValue } from '../value';
import { findPosition, writeEditable } from './editable-tree';

/**
 * Makes the inside of `parent` equal to that of `wanted`, and leaves every node alone that
 * is equal already: a word that is being composed must not be touched.
 */
function patch(parent: Node, wanted: Node): void {
	const nodes = [...parent.childNodes];
	for (const next of [...wanted.childNodes]) {
		const node = nodes.shift();
		if (!node) {
			parent.appendChild(next);
		} else if (node.nodeName !== next.nodeName) {
			parent.replaceChild(next, node);
		} else if (!node.isEqualNode(next)) {
			if (node.nodeType === 3) {
				node.nodeValue = next.nodeValue;
			} else {
				patchAttributes(node as Element, next as Element);
				patch(node, next);
			}
		}
	}
	for (const node of nodes) {
		node.remove();
	}
}

function patchAttributes(element: Element, wanted: Element): void {
	for (const name of element.getAttributeNames()) {
		if (!wanted.hasAttribute(name)) {
			element.removeAttribute(name);
		}
	}
	for (const { name, value } of wanted.attributes) {
		if (element.getAttribute(name) !== value) {
			element.setAttribute(name, value);
		}
	}
}

function select(element: Element, start: number, end: number): void {
	const selection = element.ownerDocument.getSelection();
	if (!selection) {
		return;
	}
	const [startContainer, startOffset] = findPosition(element, start);
	const [endContainer, endOffset] = findPosition(element, end);
	const range = selection.rangeCount ? selection.getRangeAt(0) : undefined;
	const isSelected =
		range?.startContainer === startContainer &&
		range.startOffset === startOffset &&
		range.endContainer === endContainer &&
		range.endOffset === endOffset;
	if (!isSelected) {
		selection.setBaseAndExtent(startContainer, startOffset, endContainer, endOffset);
	}
}

export interface ToDomOptions {
	element: HTMLElement;
	value: RichTextValue;
	/** Shown while there is no text. */
	placeholder?: string;
	/** Gives the formats to show, which may be more than the value has. */
	prepareFormats?: (value: RichTextValue) => RichTextValue['formats'];
	/** Leaves the selection where it is. */
	domOnly?: boolean;
}

/** Writes the value into an element that is being edited and, while it has the focus, selects what the value selects. */
export function toDom({
	element,
	value,
	placeholder,
	prepareFormats,
	domOnly,
}: ToDomOptions): void {
	const { start, end } = value;
	const template = element.ownerDocument.createElement('template');
	const shown = prepareFormats ? { ...value, formats: prepareFormats(value) } : value;
	template.innerHTML = writeEditable(shown, placeholder);
	patch(element, template.content);
	const hasFocus = element.ownerDocument.activeElement === element;
	if (!domOnly && hasFocus && start !== undefined && end !== undefined) {
		select(element, start, end);
	}
}
