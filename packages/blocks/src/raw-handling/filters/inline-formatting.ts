import { withWeakMapCache } from '@veltrane/data';
import { type HtmlElement, createElement, replaceTag, unwrap, wrap } from '@veltrane/html';
import { forNodes } from './filter';

/** Returns the names of the elements that mean the same as the span's style, outermost first. */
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

const MEANINGFUL = /bold|700|italic|line-through|super|sub/;

const COLOUR = /^(?:#?\w+|(?:rgba?|hsla?|var)\([\w\s,./%-]*\))$/i;

/** Removes all styles but colours, as others could lay the text over the page. */
function keepColours(mark: HtmlElement): void {
	const { backgroundColor, color } = mark.style;
	const kept = Object.entries({ 'background-color': backgroundColor, color })
		.filter(([, value]) => value && COLOUR.test(value))
		.map(([name, value]) => `${name}:${value}`);
	if (kept.length > 0) {
		mark.setAttribute('style', kept.join(';'));
	} else {
		mark.removeAttribute('style');
	}
}

/**
 * Returns the addresses of all links in a document. Cached, as each link of the document is compared with
 * them.
 */
const getAddresses = withWeakMapCache(
	(root: HtmlElement): ReadonlySet<string | null> =>
		new Set(root.querySelectorAll('[href]').map((link) => link.getAttribute('href'))),
);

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

/**
 * Replaces styled spans and old tags by elements with the same meaning, and removes attributes of links that
 * had a use only in the page from which the text was copied.
 */
export const simplifyInlineFormatting = forNodes('span b i a mark', (element, root) => {
	switch (element.nodeName) {
		case 'SPAN':
			// Most styles contain nothing but a font and a colour. They are skipped, as parsing a style takes
			// time.
			if (MEANINGFUL.test(element.getAttribute('style') ?? '')) {
				getMeanings(element).forEach((tagName) => wrap(createElement(tagName), element));
				element.removeAttribute('style');
			}
			break;
		case 'B':
			replaceTag(element, 'strong');
			break;
		case 'I':
			replaceTag(element, 'em');
			break;
		case 'A':
			// A link can be inside another one only if there is a table between them, which will be removed.
			if (element.parentNode!.closest('a')) unwrap(element);
			else tidyLink(element, root);
			break;
		case 'MARK':
			keepColours(element);
			break;
	}
});
