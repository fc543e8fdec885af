import { type HtmlElement, type HtmlNode, createElement, unwrap } from '@veltrane/html';
import { isOnPhone, isSafeAddress } from '@veltrane/url';
import { type GroupingOptions, groupChildren } from '../group-into-paragraphs';
import { type NodeFilter, countAround, forNodes } from './filter';

/** Chats mark the end of a paragraph by a span. */
export const convertParagraphBreakSpans = forNodes('span', (span) => {
	if (span.getAttribute('data-stringify-type') === 'paragraph-break') {
		span.replaceWith(createElement('br'), createElement('br'));
	}
});

/** Online documents wrap what is copied into an element that marks its origin. */
export const dropDocsGuidIds: NodeFilter = (node) => {
	const element = node as HtmlElement;
	if (!element.attributes?.length || !element.id.startsWith('docs-internal-guid-')) {
		return;
	}
	if (element.nodeName === 'B') {
		unwrap(element);
	} else {
		element.removeAttribute('id');
	}
};

/** Scripts, styles, and whatever else holds text that a page doesn't show. */
export const dropScriptAndStyle = forNodes(
	'script noscript template style title desc metadata annotation annotation-xml datalist noembed noframes meta',
	(element) => element.remove(),
);

/** Pictures of word processors stand in folders of the computer they come from; others only count readers. */
export const fixPastedImages = forNodes('img', (image) => {
	const source = image.getAttribute('src') ?? '';
	if (source.startsWith('file:') && source.endsWith('/')) {
		image.setAttribute('src', '');
	}
	if (image.getAttribute('height') === '1' || image.getAttribute('width') === '1') {
		image.remove();
	}
});

/** Nobody else can follow a link to a file of the device that the text was copied on. */
export const unlinkFiles = forNodes('a', (link) => {
	if (isOnPhone(link.getAttribute('href'))) {
		unwrap(link);
	}
});

/** Only media of their own block are uploaded. */
export const dropInlineFiles = forNodes('audio img video', (media) => {
	if (isOnPhone(media.getAttribute('src'))) {
		media.remove();
	}
});

/** A player that names its files one by one plays the first. */
export const takeFirstSource = forNodes('audio video', (player) => {
	const source = player.querySelector('source[src]')?.getAttribute('src');
	if (source && !player.getAttribute('src')) {
		player.setAttribute('src', source);
	}
});

/** Whether an item of a checklist is done is a part of what it says. */
export const spellOutTicks = forNodes('input', (input) => {
	if (input.getAttribute('type') === 'checkbox' && input.closest('li')) {
		input.replaceWith(input.hasAttribute('checked') ? '☑ ' : '☐ ');
	}
});

export const dropComments = forNodes<HtmlNode>('#comment', (comment) => comment.remove());

/** What shows another page or runs a plug-in becomes its address, where it has nothing to say in its place. */
export const replaceFramesWithSource = forNodes('iframe embed object', (frame) => {
	if (frame.nodeName === 'OBJECT' && frame.textContent.trim()) {
		return;
	}
	const address = frame.getAttribute('src') ?? frame.getAttribute('data') ?? '';
	frame.replaceWith(isSafeAddress(address) && !address.startsWith('data:') ? address : '');
});

/** Each quote is converted by itself, inside the conversion of the one around it. */
const MOST_QUOTES = 8;

export const groupQuoteContent = (options?: GroupingOptions): NodeFilter =>
	forNodes('blockquote', (quote) => {
		groupChildren(quote, options);
		if (countAround(quote, ({ nodeName }) => nodeName === 'BLOCKQUOTE') >= MOST_QUOTES) {
			unwrap(quote);
		}
	});

export const groupDivContent = forNodes('div', (div) => groupChildren(div));

/** The caption of anything but a picture becomes a paragraph below it. */
export const groupOtherCaptions = forNodes('figure', (figure) => {
	if (!figure.querySelector('img')) {
		for (const child of figure.children) if (child.nodeName === 'FIGCAPTION') groupChildren(child);
	}
});

export const dropEmptyParagraphs = forNodes('p', (paragraph) => {
	if (!paragraph.firstChild) {
		paragraph.remove();
	}
});
