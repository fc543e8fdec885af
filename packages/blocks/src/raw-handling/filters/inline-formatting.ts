import { type HtmlElement, createElement, isElement, replaceTag, wrap } from '@veltrane/html';
import type { NodeFilter } from './filter';

/** The elements that say what a span says by its style, outermost first. */
function getMeanings({ style }: HtmlElement): string[] {
	const { fontWeight, fontStyle, textDecorationLine, textDecoration, verticalAlign } = style;
	const isStruck =
		textDecorationLine === 'line-through' || textDecoration?.includes('line-through');
	return [
		...(fontWeight === 'bold' || fontWeight === '700' ? ['strong'] : []),
		...(fontStyle === 'italic' ? ['em'] : []),
		...(isStruck ? ['s'] : []),
		...(verticalAlign === 'super' ? ['sup'] : verticalAlign === 'sub' ? ['sub'] : []),
	];
}

const addresses = new WeakMap<HtmlElement, ReadonlySet<string | null>>();

/** Where the links of a document lead, looked up once for all of them. */
function getAddresses(root: HtmlElement): ReadonlySet<string | null> {
	let known = addresses.get(root);
	if (!known) {
		known = new Set(root.querySelectorAll('[href]').map((link) => link.getAttribute('href')));
		addresses.set(root, known);
	}
	return known;
}

function tidyLink(link: HtmlElement, root: HtmlElement): void {
	if (link.getAttribute('target')?.toLowerCase() === '_blank') {
		link.setAttribute('rel', 'noreferrer noopener');
	} else {
		link.removeAttribute('target');
		link.removeAttribute('rel');
	}
	const name = link.getAttribute('name');
	if (name && !link.id) {
		link.id = name;
	}
	if (link.id && !getAddresses(root).has(`#${link.id}`)) {
		link.removeAttribute('id');
	}
}

/** Styled spans and old tags become elements that say what is meant; links lose what only their page needs. */
export const simplifyInlineFormatting: NodeFilter = (node, root) => {
	if (!isElement(node)) {
		return;
	}
	switch (node.nodeName) {
		case 'SPAN':
			if (node.hasAttribute('style')) {
				getMeanings(node).forEach((tagName) => wrap(createElement(tagName), node));
			}
			break;
		case 'B':
			replaceTag(node, 'strong');
			break;
		case 'I':
			replaceTag(node, 'em');
			break;
		case 'A':
			tidyLink(node, root);
			break;
	}
};
