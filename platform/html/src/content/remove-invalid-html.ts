import { VOID } from '../tags';
import {
	createBody,
	createElement,
	isElement,
	isText,
	type HtmlElement,
	type HtmlNode,
} from '../tree';
import { isEmpty, unwrap } from './nodes';
import { isPhrasingContent, type ContentSchema, type TagRule } from './schema';

const hasOwn = Object.prototype.hasOwnProperty;

interface Options {
	/** Whether only inline content may stay: blocks become lines. */
	inline?: boolean;
}

/**
 * The HTML without the elements, attributes and classes that the schema doesn't admit. What such
 * elements hold stays, as far as it is admitted; text always does.
 */
export function removeInvalidHTML(
	html: string,
	schema: ContentSchema,
	{ inline = false }: Options = {},
): string {
	const body = createBody(html);
	cleanChildren(body, schema, inline);
	return body.innerHTML;
}

function cleanChildren(parent: HtmlElement, schema: ContentSchema, inline: boolean): void {
	for (const node of parent.childNodes) {
		if (isElement(node)) cleanElement(node, schema, inline);
		else if (!isText(node) || (!schema['#text'] && isEmpty(node))) node.remove();
	}
}

function cleanElement(element: HtmlElement, schema: ContentSchema, inline: boolean): void {
	const rule = hasOwn.call(schema, element.localName) ? schema[element.localName] : undefined;
	const isInline = isPhrasingContent(element);
	if (!rule || !admits(rule, element) || (inline && !isInline)) {
		cleanChildren(element, schema, inline);
		if (!isInline && schema.br && element.firstChild && hasMoreBehind(element)) {
			element.after(createElement('br'));
		}
		unwrap(element);
		return;
	}
	if (!rule.allowEmpty && !(element.tag.is & VOID) && isEmpty(element)) {
		// The blank between two words may stand in a format of its own.
		if (isInline) unwrap(element);
		else element.remove();
		return;
	}
	cleanAttributes(element, rule);
	if (rule.children === '*') return;
	if (rule.children) cleanChildren(element, rule.children, inline);
	else element.textContent = '';
}

function admits({ isMatch, require }: TagRule, element: HtmlElement): boolean {
	if (isMatch && !isMatch(element)) return false;
	return !require?.length || element.querySelector(require.join(',')) !== null;
}

function hasMoreBehind(element: HtmlElement): boolean {
	let next: HtmlNode | null = element.nextSibling;
	while (next && isText(next) && isEmpty(next)) next = next.nextSibling;
	return next !== null && next.nodeName !== 'BR';
}

function cleanAttributes(element: HtmlElement, { attributes = [], classes = [] }: TagRule): void {
	for (const { name, value } of element.attributes) {
		if (attributes.includes(name)) continue;
		const kept =
			name === 'class'
				? [...element.classList].filter((className) =>
						classes.some((rule) =>
							typeof rule === 'string' ? rule === className : rule.test(className),
						),
					)
				: [];
		if (!kept.length) element.removeAttribute(name);
		else if (kept.join(' ') !== value) element.className = kept.join(' ');
	}
}
