import { createElement, isElement, isText, unwrap } from '@veltrane/html';
import { type GroupingOptions, groupChildren } from '../group-into-paragraphs';
import type { NodeFilter } from './filter';
import { getSibling } from './sibling';

/** Chats mark the end of a paragraph by a span. */
export const convertParagraphBreakSpans: NodeFilter = (node) => {
	if (isElement(node) && node.getAttribute('data-stringify-type') === 'paragraph-break') {
		node.replaceWith(createElement('br'), createElement('br'));
	}
};

/** Online documents wrap what is copied into an element that marks its origin. */
export const dropDocsGuidIds: NodeFilter = (node) => {
	if (!isElement(node) || !node.id.startsWith('docs-internal-guid-')) {
		return;
	}
	if (node.nodeName === 'B') {
		unwrap(node);
	} else {
		node.removeAttribute('id');
	}
};

export const dropScriptAndStyle: NodeFilter = (node) => {
	if (['SCRIPT', 'NOSCRIPT', 'TEMPLATE', 'STYLE'].includes(node.nodeName)) {
		node.remove();
	}
};

/** Pictures of word processors stand in folders of the computer they come from; others only count readers. */
export const fixPastedImages: NodeFilter = (node) => {
	if (!isElement(node) || node.nodeName !== 'IMG') {
		return;
	}
	const source = node.getAttribute('src') ?? '';
	if (source.startsWith('file:') && source.endsWith('/')) {
		node.setAttribute('src', '');
	}
	if (node.getAttribute('height') === '1' || node.getAttribute('width') === '1') {
		node.remove();
	}
};

export const dropComments: NodeFilter = (node) => {
	if (node.nodeType === 8) {
		node.remove();
	}
};

export const replaceFramesWithSource: NodeFilter = (node) => {
	if (isElement(node) && node.nodeName === 'IFRAME') {
		node.replaceWith(node.getAttribute('src') ?? '');
	}
};

export const groupQuoteContent =
	(options?: GroupingOptions): NodeFilter =>
	(node) => {
		if (isElement(node) && node.nodeName === 'BLOCKQUOTE') {
			groupChildren(node, options);
		}
	};

export const groupDivContent: NodeFilter = (node) => {
	if (isElement(node) && node.nodeName === 'DIV') {
		groupChildren(node);
	}
};

/** Blanks count once, and not at the ends of a line. */
export const collapseWhitespace: NodeFilter = (node) => {
	if (!isText(node) || node.parentNode?.closest('pre')) {
		return;
	}
	let text = node.data.replace(/[ \r\n\t]+/g, ' ');
	if (text.startsWith(' ')) {
		const previous = getSibling(node, 'previous');
		if (!previous || previous.nodeName === 'BR' || previous.textContent.endsWith(' ')) {
			text = text.slice(1);
		}
	}
	if (text.endsWith(' ')) {
		const next = getSibling(node, 'next');
		if (!next || next.nodeName === 'BR' || (isText(next) && /^[ \r\n\t]/.test(next.data))) {
			text = text.slice(0, -1);
		}
	}
	if (text) {
		node.data = text;
	} else {
		node.remove();
	}
};

export const dropTrailingBreak: NodeFilter = (node) => {
	if (node.nodeName === 'BR' && !getSibling(node, 'next')) {
		node.remove();
	}
};

export const dropEmptyParagraphs: NodeFilter = (node) => {
	if (isElement(node) && node.nodeName === 'P' && !node.firstChild) {
		node.remove();
	}
};
