import { VOID } from '../tags';
import { createElement, isElement, isText, type HtmlElement, type HtmlNode } from '../tree/tree';

const EMBEDS = new Set('audio canvas iframe math object picture svg video'.split(' '));

/**
 * Whether the node shows nothing: it is white space, a comment, a line break, or an element that contains
 * nothing else.
 */
export function isEmpty(node: HtmlNode): boolean {
	if (isText(node)) return !node.data.trim();
	if (!isElement(node)) return true;
	if (node.localName === 'br') return true;
	if (node.tag.is & VOID || EMBEDS.has(node.localName)) return false;
	for (let child = node.firstChild; child; child = child.nextSibling) {
		if (!isEmpty(child)) return false;
	}
	return true;
}

/** Replaces a node with a new element that contains the node. */
export function wrap(newElement: HtmlElement, node: HtmlNode): void {
	node.before(newElement);
	newElement.appendChild(node);
}

/** Replaces an element with its content. */
export function unwrap(element: HtmlElement): void {
	while (element.firstChild) element.before(element.firstChild);
	element.remove();
}

/** Replaces an element with one that has another tag and the same children. */
export function replaceTag(element: HtmlElement, tagName: string): HtmlElement {
	const replacement = createElement(tagName);
	while (element.firstChild) replacement.appendChild(element.firstChild);
	element.replaceWith(replacement);
	return replacement;
}
