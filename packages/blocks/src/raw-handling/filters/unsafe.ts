import { type HtmlElement, isElement, unwrap } from '@veltrane/html';
import { isSafeAddress } from '@veltrane/url';
import type { NodeFilter } from './filter';

const ADDRESSES = new Set(
	'action background cite code codebase data formaction href longdesc poster src srcset xlink:href'.split(
		' ',
	),
);

function isSafe({ nodeName }: HtmlElement, name: string, value: string): boolean {
	if (name === 'srcset') return value.split(',').every((source) => isSafeAddress(source.trim()));
	// Nothing runs in a picture, even if it is a drawing.
	return isSafeAddress(value) || (nodeName === 'IMG' && value.startsWith('data:image/'));
}

/** Takes away an element's addresses that would run; tells whether there were any. */
export function removeUnsafeAddresses(element: HtmlElement): boolean {
	const { attributes } = element;
	for (let index = 0; index < attributes.length; index++) {
		const { name, value } = attributes[index]!;
		if (ADDRESSES.has(name.toLowerCase()) && !isSafe(element, name, value)) {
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
