import { type HtmlElement, type HtmlNode, createElement, isElement } from '@veltrane/html';
import { type NodeFilter, forNodes } from './filter';
import { MOST_LEVELS, getPrevious, isList, removeWithBlanks } from './lists';

/**
 * Whether the node is the bullet or number of a list item. Word processors put it into the item's text, and
 * mark it as something to ignore.
 */
const isMarker = (node: HtmlNode): boolean =>
	isElement(node) &&
	/(?:^|;)\s*mso-list\s*:\s*ignore\s*(?:;|$)/i.test(node.getAttribute('style') ?? '');

export const dropOfficeListMarkers: NodeFilter = (node) => {
	if (isMarker(node)) {
		node.remove();
	}
};

/** Creates a list whose first item has this bullet or number. */
function createList(marker: string): HtmlElement {
	const number = /^\(?(\d+)[.)]?$/.exec(marker)?.[1];
	if (/^\(?\d/.test(marker)) {
		return createElement('ol', { type: '1', ...(number && number !== '1' && { start: number }) });
	}
	// A single letter such as "o" isn't a number, but a bullet in a symbol font.
	const first = /^\(?([ia]|[a-z](?=[a-z]{0,5}[.)]))/i.exec(marker)?.[1];
	if (!first) {
		return createElement('ul');
	}
	const type = /i/i.test(first) ? 'i' : 'a';
	return createElement('ol', { type: first === first.toLowerCase() ? type : type.toUpperCase() });
}

/** The level of each list's last item. A copied list may begin on any level, and skip levels. */
const levels = new WeakMap<HtmlNode, number>();

/** Converts the list items of word processors, which are paragraphs whose style contains their level. */
export const convertOfficeListParagraphs = forNodes('p', (paragraph) => {
	const style = paragraph.getAttribute('style');
	if (!style?.includes('mso-list') || /mso-list\s*:\s*none/i.test(style)) {
		return;
	}
	const markers = paragraph.querySelectorAll('[style]').filter(isMarker);
	const own = createList((markers[0] ?? paragraph).textContent.trim());
	markers.forEach((marker) => marker.remove());
	const level = Math.min(
		Number(/mso-list\s*:[^;]{0,40}level(\d+)/i.exec(style)?.[1] ?? 1),
		MOST_LEVELS,
	);

	// Goes from the list before the paragraph down to the list of the paragraph's level, through the last
	// item of each.
	let parent = paragraph.parentNode!;
	let list: HtmlNode | null = getPrevious(paragraph);
	for (let depth = 1; isList(list) && list.lastElementChild; depth++) {
		if ((levels.get(list) ?? depth) >= level) break;
		parent = list.lastElementChild;
		list = parent.lastChild;
	}
	const goesOn = isList(list) && (list.nodeName === own.nodeName || markers.length === 0);
	const target = goesOn
		? (list as HtmlElement)
		: parent.insertBefore(own, parent === paragraph.parentNode ? paragraph : null);
	levels.set(target, level);
	const item = target.appendChild(createElement('li'));
	while (paragraph.firstChild) item.appendChild(paragraph.firstChild);
	removeWithBlanks(paragraph);
});
