import { type HtmlElement, isElement, unwrap } from '@veltrane/html';
import { isSafeAttribute } from '@veltrane/url';
import type { NodeFilter } from './filter';

/** Removes those of an element's addresses that could run code. Returns whether there were any. */
export function removeUnsafeAddresses(element: HtmlElement): boolean {
	const { attributes } = element;
	for (let index = 0; index < attributes.length; index++) {
		const { name, value } = attributes[index]!;
		if (!isSafeAttribute(element.nodeName, name, value)) {
			element.removeAttribute(name);
		}
	}
	return element.attributes !== attributes;
}

/**
 * Removes addresses that could run code. A link that loses its address is replaced by its text, and a picture
 * is removed.
 */
export const dropUnsafeAddresses: NodeFilter = (node) => {
	if (!isElement(node) || !removeUnsafeAddresses(node)) return;
	if (node.nodeName === 'IMG' && !node.hasAttribute('src')) node.remove();
	if (node.nodeName === 'A' && !node.hasAttribute('href')) unwrap(node);
};
