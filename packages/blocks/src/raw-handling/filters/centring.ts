import {
	type HtmlElement,
	type HtmlNode,
	isBlock,
	isElement,
	isEmpty,
	isPhrasingContent,
	isText,
	unwrap,
} from '@veltrane/html';
import { groupChildren, needsOwnLines } from '../group-into-paragraphs';
import { forNodes, hasNoContent } from './filter';

/** Whether an element centres what it contains. */
export const isCentring = (element: HtmlElement): boolean =>
	element.nodeName === 'CENTER' ||
	(element.style.textAlign ?? element.getAttribute('align'))?.toLowerCase() === 'center';

/** Whether the element has nothing but an alignment. */
const isPlain = ({ attributes }: HtmlElement): boolean =>
	attributes.every(
		({ name, value }) =>
			name === 'align' || (name === 'style' && /^\s*text-align\s*:[^;]*;?\s*$/i.test(value)),
	);

/** Whether the node is a line of text, or a part of one. */
const isLine = (node: HtmlNode): boolean =>
	isText(node) ||
	(isElement(node) &&
		(/^(?:P|H[1-6])$/.test(node.nodeName) || (isPhrasingContent(node) && !needsOwnLines(node))));

/**
 * Removes the empty paragraphs around an `hr` or `center` element and the text behind it. The element can't stand in
 * a paragraph, so the end of a paragraph around it was read as another one.
 */
export const dropHalves = forNodes('center hr', ({ previousSibling, nextSibling }) => {
	let end = nextSibling;
	while (end && !isBlock(end)) end = end.nextSibling;
	for (const half of [previousSibling, end]) {
		if (isElement(half) && half.nodeName === 'P' && hasNoContent(half) && !half.id) half.remove();
	}
});

/** Replaces an element that only centres lines of text by these lines, each of them centred. */
export const spreadCentring = forNodes('center div', (element) => {
	if (!isCentring(element) || !isPlain(element)) return;
	if (isEmpty(element) || !element.childNodes.every(isLine)) return;
	groupChildren(element, { raw: true });
	for (const line of element.children) {
		if (!line.hasAttribute('align')) line.setAttribute('align', 'center');
	}
	unwrap(element);
});
