import { type Block, createBlock } from '@veltrane/blocks';
import { type HtmlElement, type HtmlNode, createElement, isElement, isText } from '@veltrane/html';
import { escapeEditableHTML } from '@veltrane/markup';
import { RichTextData } from '@veltrane/rich-text';

const NUMBERINGS: Readonly<Record<string, string>> = {
	A: 'upper-alpha',
	a: 'lower-alpha',
	I: 'upper-roman',
	i: 'lower-roman',
};

/** Returns the name of the numbering that a letter stands for in HTML. */
export const getNumbering = (letter: string | null = ''): string | undefined =>
	letter && Object.hasOwn(NUMBERINGS, letter) ? NUMBERINGS[letter] : undefined;

/** Returns the whole number at the start of a text, or undefined if there is none. */
export function readInteger(text: string | null): number | undefined {
	const number = parseInt(text ?? '', 10);
	return Number.isNaN(number) ? undefined : number;
}

const isList = (node: HtmlNode | undefined): node is HtmlElement =>
	isElement(node) && (node.nodeName === 'UL' || node.nodeName === 'OL');

const isBlank = (node: HtmlNode): boolean => isText(node) && node.data.trim() === '';

const toMarkup = (node: HtmlNode): string =>
	isElement(node)
		? node.outerHTML
		: isText(node)
			? escapeEditableHTML(node.data)
			: `<!--${node.nodeValue}-->`;

/**
 * Creates a list item. The lists at the end of the element become nested lists. Any other list stays in the
 * item's text.
 */
function createItem(item: HtmlElement): Block {
	// The block can't have an id. So links to the item lead to a mark at the start of its text.
	if (item.id) item.insertBefore(createElement('a', { id: item.id }), item.firstChild);
	const nodes = item.childNodes;
	let end = nodes.length;
	while (end > 0 && (isBlank(nodes[end - 1]!) || isList(nodes[end - 1]))) end--;
	const lists: Block[] = [];
	for (const node of nodes.slice(end))
		if (isList(node)) lists.push(createListBlockFromDOMElement(node));
	const content =
		lists.length > 0
			? nodes.slice(0, end).map(toMarkup).join('').trim()
			: RichTextData.fromHTMLElement(item);
	return createBlock('core/list-item', { content, className: item.className || undefined }, lists);
}

/** Creates the list block for an `ol` or `ul` element, including the nested lists. */
export function createListBlockFromDOMElement(list: HtmlElement): Block {
	const items: Block[] = [];
	// A loop instead of `map`, because the phone's script engine allows only few nested calls through its own
	// functions.
	for (const item of list.children) items.push(createItem(item));
	return createBlock(
		'core/list',
		{
			ordered: list.nodeName === 'OL',
			anchor: list.id || undefined,
			className: list.className || undefined,
			start: readInteger(list.getAttribute('start')),
			reversed: list.hasAttribute('reversed') || undefined,
			type: getNumbering(list.getAttribute('type')),
		},
		items,
	);
}
