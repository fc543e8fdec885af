import { type HtmlElement, type HtmlNode, createElement, unwrap } from '@veltrane/html';
import { isOnPhone, isSafeAddress } from '@veltrane/url';
import { type GroupingOptions, groupChildren } from '../group-into-paragraphs';
import { type NodeFilter, countAround, forNodes } from './filter';

/** Replaces the spans that mark the end of a paragraph in text from chat apps. */
export const convertParagraphBreakSpans = forNodes('span', (span) => {
	if (span.getAttribute('data-stringify-type') === 'paragraph-break') {
		span.replaceWith(createElement('br'), createElement('br'));
	}
});

/**
 * Replaces the hard spaces that Safari copies for the ones beside links and formatted words. Several in a row
 * stay, as other apps of Apple mark an indented line in the same way.
 */
export const softenConvertedSpaces = forNodes('span', (span) => {
	const isConverted = span.getAttribute('class') === 'Apple-converted-space';
	if (isConverted && span.textContent.length === 1) span.replaceWith(' ');
});

/** Removes the element or id with which online documents mark copied content. */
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

/** Removes scripts, styles and other elements whose text isn't shown in a page. */
export const dropScriptAndStyle = forNodes(
	'script noscript template style title desc metadata annotation annotation-xml datalist noembed noframes meta',
	(element) => element.remove(),
);

/**
 * Clears addresses that only name a folder on the computer of the copied document, as word processors write
 * them. Also removes tracking pixels.
 */
export const fixPastedImages = forNodes('img', (image) => {
	const source = image.getAttribute('src') ?? '';
	if (source.startsWith('file:') && source.endsWith('/')) {
		image.setAttribute('src', '');
	}
	if (image.getAttribute('height') === '1' || image.getAttribute('width') === '1') {
		image.remove();
	}
});

/** Removes links to files on the device where the text was copied, as nobody else can follow them. */
export const unlinkFiles = forNodes('a', (link) => {
	if (isOnPhone(link.getAttribute('href'))) {
		unwrap(link);
	}
});

/** Removes media files of this device from a text, as only the files of media blocks are uploaded. */
export const dropInlineFiles = forNodes('audio img video', (media) => {
	if (isOnPhone(media.getAttribute('src'))) {
		media.remove();
	}
});

/** Sets the address of an audio or video player to its first source, if the player has none itself. */
export const takeFirstSource = forNodes('audio video', (player) => {
	const source = player.querySelector('source[src]')?.getAttribute('src');
	if (source && !player.getAttribute('src')) {
		player.setAttribute('src', source);
	}
});

/**
 * Sets the address of a picture that has none itself, or only a placeholder, to the first one in its set for
 * different screens.
 */
export const takeFirstOfSet = forNodes('img', (image) => {
	const source = image.getAttribute('src');
	if (source && !source.startsWith('data:')) return;
	const holder = image.hasAttribute('srcset')
		? image
		: image.closest('picture')?.querySelector('source[srcset]');
	const first = holder?.getAttribute('srcset')?.trim().split(/,?\s/)[0];
	if (first) image.setAttribute('src', first);
});

/** Replaces the checkboxes of a checklist by characters, as they say which items are done. */
export const spellOutTicks = forNodes('input', (input) => {
	if (input.getAttribute('type') === 'checkbox' && input.closest('li')) {
		input.replaceWith(input.hasAttribute('checked') ? '☑ ' : '☐ ');
	}
});

export const dropComments = forNodes<HtmlNode>('#comment', (comment) => comment.remove());

/**
 * Replaces elements that show another page or run a plug-in by their address. The text in an `object` stays
 * beside the address, as it tells what cannot be shown.
 */
export const replaceFramesWithSource = forNodes('iframe embed object', (frame) => {
	const source = frame.getAttribute('src') ?? frame.getAttribute('data') ?? '';
	const address = isSafeAddress(source) && !source.startsWith('data:') ? source : '';
	const hasText = frame.nodeName === 'OBJECT' && frame.textContent.trim() !== '';
	const isLink = (link: HtmlElement) => link.getAttribute('href') === address;
	if (!hasText) frame.replaceWith(` ${address} `);
	else if (!frame.textContent.includes(address) && !frame.querySelectorAll('a').some(isLink)) {
		frame.before(` ${address} `);
	}
});

/** The deepest nesting of quotes, as each quote is converted inside the conversion of the quote around it. */
const MOST_QUOTES = 8;

export const groupQuoteContent = (options?: GroupingOptions): NodeFilter =>
	forNodes('blockquote', (quote) => {
		groupChildren(quote, options);
		if (countAround(quote, ({ nodeName }) => nodeName === 'BLOCKQUOTE') >= MOST_QUOTES) {
			unwrap(quote);
		}
	});

export const groupDivContent = forNodes('div', (div) => groupChildren(div));

/**
 * Puts the captions of all figures without pictures into paragraphs, which end up below the figure's content.
 */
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
