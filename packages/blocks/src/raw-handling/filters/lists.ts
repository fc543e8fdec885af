import {
	type HtmlElement,
	type HtmlNode,
	createElement,
	isBlock,
	isElement,
	isEmpty,
	isText,
	unwrap,
} from '@veltrane/html';
import { countAround, forNodes } from './filter';

export const isList = (node: HtmlNode | null): node is HtmlElement =>
	node !== null && (node.nodeName === 'UL' || node.nodeName === 'OL');

const isBlank = (node: HtmlNode): boolean => isText(node) && isEmpty(node);

/** Returns the previous sibling of a node, white space aside. */
export function getPrevious({ previousSibling }: HtmlNode): HtmlNode | null {
	let previous = previousSibling;
	while (previous && isBlank(previous)) previous = previous.previousSibling;
	return previous;
}

/**
 * Removes an element and the white space before it. While a list grows by one item after another, this white
 * space would gather after the list, and `getPrevious` would have to skip all of it for each further item.
 */
export function removeWithBlanks(element: HtmlElement): void {
	while (isText(element.previousSibling) && isEmpty(element.previousSibling)) {
		element.previousSibling.remove();
	}
	element.remove();
}

function moveChildren(from: HtmlElement, to: HtmlElement): void {
	while (from.firstChild) to.appendChild(from.firstChild);
	removeWithBlanks(from);
}

/** Returns the list in an item that contains nothing else. */
function getLoneList(item: HtmlElement): HtmlElement | undefined {
	const list = item.lastElementChild;
	const isAlone = isList(list) && item.childNodes.every((node) => node === list || isBlank(node));
	return isAlone ? list : undefined;
}

/**
 * Adds the items of a list to a list of the same kind right before it, unless their numbers would change or links
 * may lead to the list.
 */
function joinPrevious(list: HtmlElement): void {
	const previous = getPrevious(list);
	if (!isList(previous) || previous.nodeName !== list.nodeName || list.id) return;
	const start = list.getAttribute('start');
	// The items are counted only if necessary, as a post may join thousands of lists.
	const goesOn = () =>
		Number(start) === Number(previous.getAttribute('start') ?? 1) + previous.children.length;
	if (start === null || goesOn()) moveChildren(list, previous);
}

/** Moves a list into an item. If the item already ends in a list of the same kind, both become one list. */
function nest(list: HtmlElement, item: HtmlElement): void {
	item.appendChild(list);
	joinPrevious(list);
}

/** Makes sure that the list contains nothing but items, by moving everything else into items. */
function sortIntoItems(list: HtmlElement): void {
	let item: HtmlElement | undefined;
	/** The item that was created for loose text, as long as more of it follows. */
	let loose: HtmlElement | undefined;
	let next: HtmlNode | null;
	for (let node = list.firstChild; node; node = next) {
		next = node.nextSibling;
		const isItem = isElement(node) && node.nodeName === 'LI';
		const inner = isList(node) ? node : isItem ? getLoneList(node as HtmlElement) : undefined;
		// A table stays whole, as its cells can't stand in a list.
		const holdsItems =
			isElement(node) && !isItem && node.nodeName !== 'TABLE' && node.querySelector('li');
		if (inner && item) {
			nest(inner, item);
			if (isItem) node.remove();
			loose = undefined;
		} else if (inner || holdsItems) {
			// The element is replaced by its children, which are visited next.
			next = (node as HtmlElement).firstChild ?? next;
			unwrap(node as HtmlElement);
		} else if (isItem) {
			item = node as HtmlElement;
			loose = undefined;
		} else if (loose && !isBlock(node)) {
			loose.appendChild(node);
		} else if (!isEmpty(node)) {
			item = createElement('li');
			node.before(item);
			item.appendChild(node);
			loose = isBlock(node) ? undefined : item;
		} else if (isElement(node)) {
			node.remove();
		}
	}
}

/** Brings lists into a form in which they contain only items, and every nested list is in an item. */
export const tidyLists = forNodes('ol ul', (list) => {
	const first = list.firstElementChild;
	const only = first?.nodeName === 'LI' && !getPrevious(first) ? getLoneList(first) : undefined;
	if (only && list.childNodes.every((node) => node === first || isBlank(node))) {
		list.replaceWith(only);
		return;
	}
	sortIntoItems(list);
	const isRest =
		list.firstElementChild === list.lastElementChild || list.parentNode!.nodeName === 'LI';
	if (isRest) joinPrevious(list);
});

/** The deepest nesting of lists. Word processors have nine levels, and a phone has no room for more. */
export const MOST_LEVELS = 9;

/** Removes lists that are nested too deeply. Their items follow the item that contained them. */
export const flattenDeepLists = forNodes('ol ul', (list) => {
	const item = list.parentNode!;
	if (item.nodeName === 'LI' && countAround(list, isList) >= MOST_LEVELS) {
		item.after(list);
		unwrap(list);
	}
});
