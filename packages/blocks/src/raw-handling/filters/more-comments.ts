import { type HtmlElement, type HtmlNode, createElement } from '@veltrane/html';
import { forNodes, hasNoContent } from './filter';

const isComment = (node: HtmlNode): boolean => node.nodeType === 8;

const isCut = (text: string): boolean => text === 'nextpage' || text.startsWith('more');

function findNoTeaser(comment: HtmlNode): HtmlNode | undefined {
	for (let sibling = comment.nextSibling; sibling; sibling = sibling.nextSibling) {
		const text = isComment(sibling) ? sibling.nodeValue! : '';
		if (text === 'noteaser') return sibling;
		// A "noteaser" comment further on belongs to this next "more" comment.
		if (text.startsWith('more')) break;
	}
	return undefined;
}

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
	const mark = findNoTeaser(comment);
	if (mark) {
		mark.remove();
		placeholder.dataset.noTeaser = '';
	}
	return placeholder;
}

/** Replaces "more" and "nextpage" comments, which divide a post, by elements that block types accept. */
export const convertMoreComments = forNodes<HtmlNode>('#comment', (node) => {
	const text = node.nodeValue!;
	if (!isCut(text)) {
		return;
	}
	const placeholder = createPlaceholder(node, text);
	const paragraph = node.parentNode!;
	if (paragraph.nodeName !== 'P') {
		node.replaceWith(placeholder);
		return;
	}
	// The rest of the paragraph follows the new element, as it may contain more of these comments.
	const before = paragraph.cloneNode();
	while (paragraph.firstChild !== node) before.appendChild(paragraph.firstChild!);
	node.remove();
	if (!hasNoContent(before)) {
		paragraph.before(before);
		paragraph.removeAttribute('id');
	}
	paragraph.before(placeholder);
	if (hasNoContent(paragraph)) paragraph.remove();
});
