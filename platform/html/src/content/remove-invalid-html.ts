import { createBody, createElement, isElement, isText, type HtmlElement } from '../tree/tree';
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
	for (let node = parent.firstChild; node;) {
		let next = node.nextSibling;
		if (!isElement(node)) {
			if (!isText(node) || (!schema['#text'] && isEmpty(node))) node.remove();
		} else {
			const rule = ruleFor(node, schema);
			if (rule && (!inline || isPhrasingContent(node))) {
				cleanElement(node, rule, inline);
			} else {
				if (schema.br && !isPhrasingContent(node) && !isEmpty(node)) keepLinesApart(node);
				// What it held stands in its place now and is looked at next.
				next = node.firstChild ?? node.nextSibling;
				unwrap(node);
			}
		}
		node = next;
	}
}

function cleanElement(element: HtmlElement, rule: TagRule, inline: boolean): void {
	cleanAttributes(element, rule);
	if (!rule.children) {
		element.textContent = '';
		return;
	}
	if (rule.children !== '*') cleanChildren(element, rule.children, inline);
	if (rule.allowEmpty || !isEmpty(element)) return;
	// The blank between two words may stand in a format of its own.
	if (isPhrasingContent(element)) unwrap(element);
	else element.remove();
}

function ruleFor(element: HtmlElement, schema: ContentSchema): TagRule | undefined {
	const rule = hasOwn.call(schema, element.localName) ? schema[element.localName] : undefined;
	if (!rule || (rule.isMatch && !rule.isMatch(element))) return undefined;
	if (rule.require?.length && !element.querySelector(rule.require.join(','))) return undefined;
	return rule;
}

/** Puts line breaks where a block that is about to go parts its text from that around it. */
function keepLinesApart(block: HtmlElement): void {
	let previous = block.previousSibling;
	while (previous && !isElement(previous) && isEmpty(previous)) previous = previous.previousSibling;
	if (previous && previous.nodeName !== 'BR') block.before(createElement('br'));

	let next = block.nextSibling;
	while (next && !isElement(next) && isEmpty(next)) next = next.nextSibling;
	// A block behind this one does the same when its turn comes.
	if (next && next.nodeName !== 'BR' && isPhrasingContent(next)) block.after(createElement('br'));
}

function cleanAttributes(element: HtmlElement, { attributes = [], classes = [] }: TagRule): void {
	if (!element.attributes.length) return;
	const isKept = (className: string) =>
		classes.some((rule) => (typeof rule === 'string' ? rule === className : rule.test(className)));
	const classNames = attributes.includes('class') ? [] : [...element.classList].filter(isKept);
	element.attributes = element.attributes.filter(({ name }) => attributes.includes(name));
	if (classNames.length) element.className = classNames.join(' ');
}
