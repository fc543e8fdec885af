import { type HtmlElement, isElement, unwrap } from '@veltrane/html';
import { isSafeAttribute } from '@veltrane/url';
import type { NodeFilter } from './filter';

/** Takes away an element's addresses that would run; tells whether there were any. */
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

/** A link that would run leaves its text behind, a picture nothing. */
export const dropUnsafeAddresses: NodeFilter = (node) => {
	if (!isElement(node) || !removeUnsafeAddresses(node)) return;
	if (node.nodeName === 'IMG' && !node.hasAttribute('src')) node.remove();
	if (node.nodeName === 'A' && !node.hasAttribute('href')) unwrap(node);
};
