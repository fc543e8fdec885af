import {
	createBody,
	createElement,
	isElement,
	isText,
	type HtmlElement,
	type HtmlNode,
} from '../tree/tree';
import { isEmpty, unwrap } from './nodes';
import { isBlock, isPhrasingContent, type ContentSchema, type TagRule } from './schema';

const hasOwn = Object.prototype.hasOwnProperty;

interface Options {
	/** Whether only inline content may stay: blocks become lines. */
	inline?: boolean;
}

/**
 * The HTML without the elements, attributes and classes that the schema doesn't admit. What such
 * elements hold stays, as far as it is admitted; text always does.
 */
export function removeInvalidHTML(html: string, schema: ContentSchema, options?: Options): string {
	const body = createBody(html);
	removeInvalidNodes(body, schema, options);
	return body.innerHTML;
}

/** The same for what an element holds. */
export function removeInvalidNodes(
	root: HtmlElement,
	schema: ContentSchema,
	{ inline = false }: Options = {},
): void {
	cleanChildren(root, schema, inline);
}

/** The HTML as one text: its blocks are lines, and all else stays as it is. */
export function blocksToLines(html: string): string {
	const body = createBody(html);
	const blocks = body.querySelectorAll('*').filter(isBlock);
	for (const block of blocks) {
		keepLines(block);
		unwrap(block);
	}
	return blocks.length > 0 ? body.innerHTML : html;
}

function cleanChildren(parent: HtmlElement, schema: ContentSchema, inline: boolean): void {
	for (let node = parent.firstChild; node;) {
		let next = node.nextSibling;
		if (!isElement(node)) {
			// Blanks that blocks have left beside each other count once: each next block would look past them all.
			const isRepeated = inline && isBlank(node) && isBlank(node.previousSibling);
			if (!isText(node) || isRepeated || (!schema['#text'] && isEmpty(node))) node.remove();
		} else {
			const rule = ruleFor(node, schema);
			if (rule && (!inline || isPhrasingContent(node))) {
				cleanElement(node, rule, inline);
			} else {
				if (schema.br && isBlock(node)) keepLines(node);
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
	const { name, nodeName } = element.tag;
	// In a drawing or a formula, the same name means another element, which no filter for HTML has seen.
	const isHTML = nodeName !== name;
	const rule = isHTML && hasOwn.call(schema, name) ? schema[name] : undefined;
	if (!rule || (rule.isMatch && !rule.isMatch(element))) return undefined;
	if (rule.require?.length && !element.querySelector(rule.require.join(','))) return undefined;
	return rule;
}

/** Makes a line break stand on one side of a block that is about to go, if there is text to keep apart. */
function breakLine(block: HtmlElement, side: 'previousSibling' | 'nextSibling'): void {
	// The text may stand beside a link or a format that holds the block.
	for (let edge = block; ; edge = edge.parentNode) {
		let beside = edge[side];
		while (beside && !isElement(beside) && isEmpty(beside)) beside = beside[side];
		if (beside) {
			if (beside.nodeName === 'BR') return;
			if (side === 'previousSibling') edge.before(createElement('br'));
			// A block behind this one does the same when its turn comes.
			else if (!isBlock(beside)) edge.after(createElement('br'));
			return;
		}
		if (!edge.parentNode || isBlock(edge.parentNode)) return;
	}
}

const isBlank = (node: HtmlNode | null): boolean => isText(node) && /^[ \n\r\t]*$/.test(node.data);

const isWords = (node: HtmlNode | null): boolean =>
	node !== null && !isEmpty(node) && !isBlock(node);

/** Makes line breaks of the lines that end with a block which is about to go. */
function keepLines(block: HtmlElement): void {
	if (!isEmpty(block)) {
		breakLine(block, 'previousSibling');
		breakLine(block, 'nextSibling');
	} else if (isWords(block.previousSibling) && isWords(block.nextSibling)) {
		block.before(createElement('br'));
	}
	if (block.nodeName === 'PRE') spellOutLines(block);
}

/** Writes the lines and indents of preformatted text so that they last in any other. */
function spellOutLines(pre: HtmlElement): void {
	const nodes: HtmlNode[] = [pre];
	for (const node of nodes) {
		if (isElement(node)) for (const child of node.childNodes) nodes.push(child);
		if (!isText(node)) continue;
		const text = node.data.replace(/\t/g, '    ').replace(/ {2,}|(?<=\n) /g, harden);
		for (const [index, line] of text.split('\n').entries()) {
			if (index > 0) node.before(createElement('br'));
			if (line) node.before(line);
		}
		node.remove();
	}
}

const harden = (blanks: string) => '\u00a0'.repeat(blanks.length);

function cleanAttributes(element: HtmlElement, { attributes, classes }: TagRule): void {
	if (!element.attributes.length) return;
	const isKept = (className: string) =>
		classes!.some((rule) => (typeof rule === 'string' ? rule === className : rule.test(className)));
	const classNames =
		classes && !attributes?.includes('class') ? [...element.classList].filter(isKept) : undefined;
	element.attributes = element.attributes.filter(({ name }) => attributes?.includes(name));
	if (classNames?.length) element.className = classNames.join(' ');
}
