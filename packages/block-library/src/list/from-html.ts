import { type Block, createBlock } from '@veltrane/blocks';
import { type HtmlElement, type HtmlNode, isElement, isText } from '@veltrane/html';
import { escapeHTML } from '@veltrane/markup';

/** The numberings that HTML calls by a letter. */
export const HTML_LIST_TYPE_STYLES: Readonly<Record<string, string>> = {
	A: 'upper-alpha',
	a: 'lower-alpha',
	I: 'upper-roman',
	i: 'lower-roman',
};

/** The whole number that a text begins with, if it does. */
export function readInteger(text: string | null): number | undefined {
	const number = parseInt(text ?? '', 10);
	return Number.isNaN(number) ? undefined : number;
}

const isList = (node: HtmlNode | undefined): node is HtmlElement =>
	isElement(node) && (node.nodeName === 'UL' || node.nodeName === 'OL');

const isBlank = (node: HtmlNode): boolean => isText(node) && node.data.trim() === '';

const toMarkup = (node: HtmlNode): string =>
	isElement(node) ? node.outerHTML : isText(node) ? escapeHTML(node.data) : '';

/** A list that ends an item stands below its text; any other one is a part of it. */
function createItem(item: HtmlElement): Block {
	const nodes = item.childNodes;
	const end = nodes.findLastIndex((node) => !isBlank(node));
	const last = nodes[end];
	if (!isList(last)) {
		return createBlock('core/list-item', { content: item.innerHTML });
	}
	const content = nodes.slice(0, end).map(toMarkup).join('').trim();
	return createBlock('core/list-item', { content }, [createListBlockFromDOMElement(last)]);
}

/** The list block for an `ol` or `ul` element, with the lists inside it. */
export function createListBlockFromDOMElement(list: HtmlElement): Block {
	const items: Block[] = [];
	// Not mapped: a phone's engine has little room for calls within calls of its own functions.
	for (const item of list.children) items.push(createItem(item));
	return createBlock(
		'core/list',
		{
			ordered: list.nodeName === 'OL',
			anchor: list.id || undefined,
			start: readInteger(list.getAttribute('start')),
			reversed: list.hasAttribute('reversed') || undefined,
			type: HTML_LIST_TYPE_STYLES[list.getAttribute('type') ?? ''],
		},
		items,
	);
}
