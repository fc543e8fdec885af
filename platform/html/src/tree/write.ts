import { EATS_LINE_BREAK, RAW_TEXT, VOID } from '../tags';
import type { HtmlElement, HtmlNode } from './tree';

function escapeText(text: string): string {
	if (text.includes('&')) text = text.replace(/&/g, '&amp;');
	if (text.includes('<')) text = text.replace(/</g, '&lt;');
	if (text.includes('>')) text = text.replace(/>/g, '&gt;');
	if (text.includes('\u00a0')) text = text.replace(/\u00a0/g, '&nbsp;');
	return text;
}

function escapeAttribute(text: string): string {
	text = escapeText(text);
	return text.includes('"') ? text.replace(/"/g, '&quot;') : text;
}

function startTag({ tag, attributes, firstChild }: HtmlElement): string {
	let html = `<${tag.name}`;
	for (let index = 0; index < attributes.length; index++) {
		const { name, value } = attributes[index]!;
		html += ` ${name}="${escapeAttribute(value)}"`;
	}
	html += '>';
	// The parser drops the first line break after this start tag, so the line break is written twice.
	return tag.is & EATS_LINE_BREAK && firstChild?.nodeValue?.startsWith('\n') ? `${html}\n` : html;
}

/** Returns the HTML of an element's content. The function isn't recursive, because a tree can have any depth. */
export function writeChildren(root: HtmlElement): string {
	let html = '';
	let node = root.firstChild;
	if (!node) return html;
	let parent = root;
	for (;;) {
		if (node.nodeType === 1) {
			const element = node as HtmlElement;
			html += startTag(element);
			if (element.firstChild) {
				parent = element;
				node = element.firstChild;
				continue;
			}
			if (!(element.tag.is & VOID)) html += `</${element.tag.name}>`;
		} else if (node.nodeType === 3) {
			html += parent.tag.is & RAW_TEXT ? node.nodeValue! : escapeText(node.nodeValue!);
		} else {
			html += `<!--${node.nodeValue}-->`;
		}
		while (!node.nextSibling) {
			if (parent === root) return html;
			html += `</${parent.tag.name}>`;
			node = parent;
			parent = parent.parentNode!;
		}
		node = node.nextSibling;
	}
}

export function writeNode(element: HtmlElement): string {
	const start = startTag(element);
	if (element.tag.is & VOID) return start;
	return `${start}${writeChildren(element)}</${element.tag.name}>`;
}

/** Returns the text within an element, without markup and comments. */
export function textIn(root: HtmlElement): string {
	let text = '';
	let node: HtmlNode | null = root.firstChild;
	while (node) {
		if (node.nodeType === 3) text += node.nodeValue!;
		const child: HtmlNode | null = node.nodeType === 1 ? (node as HtmlElement).firstChild : null;
		if (child) {
			node = child;
			continue;
		}
		while (!node.nextSibling) {
			node = node.parentNode!;
			if (node === root) return text;
		}
		node = node.nextSibling;
	}
	return text;
}
