import type { RichTextValue } from '../value';
import { findPosition, writeEditable } from './editable-tree';

/**
 * Makes the content of `parent` equal to that of `wanted`, but leaves nodes alone that are equal already: a
 * word that is being composed must not be touched.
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
	placeholder?: string;
	/** Returns the formats to show, which may include some that the value doesn't have. */
	prepareFormats?: (value: RichTextValue) => RichTextValue['formats'];
	/** Leaves the browser's selection where it is. */
	domOnly?: boolean;
}

/**
 * Writes the value into an element that is being edited. If the element has the focus, the value's selection
 * is selected in it.
 */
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
