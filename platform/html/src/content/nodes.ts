import { VOID } from '../tags';
import { createElement, isElement, isText, type HtmlElement, type HtmlNode } from '../tree/tree';

const EMBEDS = new Set('audio canvas iframe math object picture svg video'.split(' '));

/** Whether nothing can be seen of the node: blank text, or an element that holds nothing else. */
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

/** Puts a new element in the place of a node, and the node into it. */
export function wrap(newElement: HtmlElement, node: HtmlNode): void {
	node.before(newElement);
	newElement.appendChild(node);
}

/** Puts what an element holds in its place. */
export function unwrap(element: HtmlElement): void {
	while (element.firstChild) element.before(element.firstChild);
	element.remove();
}

/** Puts an element of another tag, with the same children, in an element's place. */
export function replaceTag(element: HtmlElement, tagName: string): HtmlElement {
	const replacement = createElement(tagName);
	while (element.firstChild) replacement.appendChild(element.firstChild);
	element.replaceWith(replacement);
	return replacement;
}
