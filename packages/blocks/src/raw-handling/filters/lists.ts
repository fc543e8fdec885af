import { type HtmlElement, createElement, isElement, isText, unwrap } from '@veltrane/html';
import { type NodeFilter, deepFilterHTML } from './filter';

const isList = (node: HtmlElement | null): boolean =>
	node !== null && ['OL', 'UL'].includes(node.nodeName);

/** Word processors type the bullet or number of an item into its text, marked to be ignored. */
export const dropOfficeListMarkers: NodeFilter = (node) => {
	const style = isElement(node) ? (node.getAttribute('style') ?? '') : '';
	const isMarker = style.split(';').some((declaration) => {
		const [name = '', value = ''] = declaration.split(':');
		return name.trim().toLowerCase() === 'mso-list' && value.trim().toLowerCase() === 'ignore';
	});
	if (isMarker) {
		node.remove();
	}
};

/** Where an item of that depth goes: the last list of the last item, and so on down. */
function findPlace(list: HtmlElement, depth: number): HtmlElement {
	let place = list;
	for (let level = 0; level < depth; level++) {
		place = place.lastElementChild ?? place;
		if (isList(place)) {
			place = place.lastElementChild ?? place;
		}
	}
	return place;
}

/** Word processors write lists as paragraphs that say how deep they are. */
export const convertOfficeListParagraphs: NodeFilter = (node) => {
	if (!isElement(node) || node.nodeName !== 'P') {
		return;
	}
	const style = node.getAttribute('style') ?? '';
	if (!style.includes('mso-list')) {
		return;
	}
	if (!isList(node.previousElementSibling)) {
		const type = node.textContent.trim().slice(0, 1);
		const isOrdered = /[1iIaA]/.test(type);
		const list = createElement(isOrdered ? 'ol' : 'ul');
		if (isOrdered) {
			list.setAttribute('type', type);
		}
		node.before(list);
	}
	const list = node.previousElementSibling!;
	const item = createElement('li');
	item.innerHTML = deepFilterHTML(node.innerHTML, [dropOfficeListMarkers]);
	const level = /mso-list\s*:[^;]+level([0-9]+)/i.exec(style)?.[1];
	const place = findPlace(list, level ? parseInt(level, 10) - 1 : 0);
	if (isList(place)) {
		place.appendChild(item);
	} else {
		place.appendChild(createElement(list.localName)).appendChild(item);
	}
	node.remove();
};

const hasOwnText = (element: HtmlElement): boolean =>
	element.childNodes.some((child) => isText(child) && child.data.trim() !== '');

/** Takes a list out of an item that holds nothing else. */
function liftOutOfItem(list: HtmlElement, item: HtmlElement): void {
	const previous = item.previousElementSibling;
	if (previous) {
		previous.appendChild(list);
		item.remove();
		return;
	}
	const outer = item.parentNode;
	if (!outer) {
		return;
	}
	if (outer.children.length === 1) {
		outer.before(list);
		outer.remove();
		return;
	}
	// The items that follow belong to the reader too.
	unwrap(list);
	unwrap(item);
}

/** Brings lists into the form in which every list below another one stands in an item. */
export const tidyLists: NodeFilter = (node) => {
	if (!isElement(node) || !isList(node)) {
		return;
	}
	const previous = node.previousElementSibling;
	if (previous?.nodeName === node.nodeName && node.children.length === 1) {
		while (node.firstChild) {
			previous.appendChild(node.firstChild);
		}
		node.remove();
		return;
	}
	const container = node.parentNode;
	if (container?.nodeName === 'LI' && container.children.length === 1 && !hasOwnText(container)) {
		liftOutOfItem(node, container);
	} else if (isList(container)) {
		if (node.previousElementSibling) {
			node.previousElementSibling.appendChild(node);
		} else {
			unwrap(node);
		}
	}
};
