import { type HtmlElement, type HtmlNode, createElement, isElement } from '@veltrane/html';
import type { NodeFilter } from './filter';

const isComment = (node: HtmlNode): boolean => node.nodeType === 8;

function createPlaceholder(comment: HtmlNode, text: string): HtmlElement {
	const placeholder = createElement('vt-block');
	if (text === 'nextpage') {
		placeholder.dataset.block = 'core/nextpage';
		return placeholder;
	}
	placeholder.dataset.block = 'core/more';
	const customText = text.slice('more'.length).trim();
	if (customText) {
		placeholder.dataset.customText = customText;
	}
	for (let sibling = comment.nextSibling; sibling; sibling = sibling.nextSibling) {
		if (isComment(sibling) && sibling.nodeValue === 'noteaser') {
			sibling.remove();
			placeholder.dataset.noTeaser = '';
			break;
		}
	}
	return placeholder;
}

/** The marks of where a post is cut become elements that block types know. */
export const convertMoreComments: NodeFilter = (node) => {
	const text = isComment(node) ? (node.nodeValue ?? '') : '';
	if (text !== 'nextpage' && !text.startsWith('more')) {
		return;
	}
	const placeholder = createPlaceholder(node, text);
	const paragraph = node.parentNode;
	if (!isElement(paragraph) || paragraph.nodeName !== 'P') {
		node.replaceWith(placeholder);
		return;
	}
	const halves = [createElement('p'), createElement('p')] as const;
	let half: HtmlElement = halves[0];
	for (const child of paragraph.childNodes) {
		if (child === node) {
			half = halves[1];
		} else {
			half.appendChild(child);
		}
	}
	const [before, after] = halves.map((part) => (part.firstChild ? [part] : []));
	paragraph.replaceWith(...before!, placeholder, ...after!);
};
