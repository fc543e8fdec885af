import { type Block, createBlock } from '@veltrane/blocks';
import { type HtmlElement, type HtmlNode, isElement, isText } from '@veltrane/html';
import { escapeEditableHTML } from '@veltrane/markup';
import { RichTextData } from '@veltrane/rich-text';

const NUMBERINGS: Readonly<Record<string, string>> = {
	A: 'upper-alpha',
	a: 'lower-alpha',
	I: 'upper-roman',
	i: 'lower-roman',
};

/** The numbering that HTML calls by a letter. */
export const getNumbering = (letter: string | null = ''): string | undefined =>
	letter && Object.hasOwn(NUMBERINGS, letter) ? NUMBERINGS[letter] : undefined;

/** The whole number that a text begins with, if it does. */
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

/** Lists that end an item stand below its text; any other one is a part of it. */
function createItem(item: HtmlElement): Block {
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
	return createBlock('core/list-item', { content }, lists);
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
			type: getNumbering(list.getAttribute('type')),
		},
		items,
	);
}
