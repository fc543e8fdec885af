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
	/** Whether only inline content is kept. Blocks then become lines. */
	inline?: boolean;
}

/**
 * Returns the HTML without the elements, attributes and classes that the schema doesn't allow. Of the content
 * of a removed element, all text stays, and so does everything else that is allowed.
 */
export function removeInvalidHTML(html: string, schema: ContentSchema, options?: Options): string {
	const body = createBody(html);
	removeInvalidNodes(body, schema, options);
	return body.innerHTML;
}

/** Removes everything that the schema doesn't allow from an element's content, as `removeInvalidHTML` does. */
export function removeInvalidNodes(
	root: HtmlElement,
	schema: ContentSchema,
	{ inline = false }: Options = {},
): void {
	cleanChildren(root, schema, inline);
}

/** Returns the HTML with its blocks turned into lines of one text. Everything else stays as it is. */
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
			// Removed blocks may leave much white space side by side. Only the first piece stays, or
			// `breakLine` would search through all of it again for each further block.
			const isRepeated = inline && isBlank(node) && isBlank(node.previousSibling);
			if (!isText(node) || isRepeated || (!schema['#text'] && isEmpty(node))) node.remove();
		} else {
			const rule = ruleFor(node, schema);
			if (rule && (!inline || isPhrasingContent(node))) {
				cleanElement(node, rule, inline);
			} else {
				if (schema.br && isBlock(node)) keepLines(node);
				// The content of the removed element is now in the element's place, and is checked next.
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
	// A formatted space may be the only one between two words, so the space stays.
	if (isPhrasingContent(element)) unwrap(element);
	else element.remove();
}

function ruleFor(element: HtmlElement, schema: ContentSchema): TagRule | undefined {
	const { name, nodeName } = element.tag;
	// The rules of the schema are for HTML. In a drawing or a formula, the same name means another element,
	// which no filter for HTML has checked.
	const isHTML = nodeName !== name;
	const rule = isHTML && hasOwn.call(schema, name) ? schema[name] : undefined;
	if (!rule || (rule.isMatch && !rule.isMatch(element))) return undefined;
	if (rule.require?.length && !element.querySelector(rule.require.join(','))) return undefined;
	return rule;
}

/** Whether the node is preformatted text that ends its line itself. */
const endsLine = (node: HtmlNode | null): boolean =>
	node !== null && Boolean(node.parentNode!.closest('pre')) && /\n[ \t]*$/.test(node.textContent);

/** Makes sure that a line break separates a block that will be removed from text on the given side. */
function breakLine(block: HtmlElement, side: 'previousSibling' | 'nextSibling'): void {
	// The text may be beside a link or a format that contains the block.
	for (let edge = block; ; edge = edge.parentNode) {
		let beside = edge[side];
		while (beside && !isElement(beside) && isEmpty(beside)) beside = beside[side];
		if (beside) {
			const before = side === 'previousSibling' ? edge.previousSibling : block;
			if (beside.nodeName === 'BR' || endsLine(before)) return;
			if (side === 'previousSibling') edge.before(createElement('br'));
			// If a block follows, the line break is added when that block is removed.
			else if (!isBlock(beside)) edge.after(createElement('br'));
			return;
		}
		if (!edge.parentNode || isBlock(edge.parentNode)) return;
	}
}

const isBlank = (node: HtmlNode | null): boolean => isText(node) && /^[ \n\r\t]*$/.test(node.data);

const isWords = (node: HtmlNode | null): boolean =>
	node !== null && !isEmpty(node) && !isBlock(node);

/** Adds the line breaks that keep a block's text apart from the text around it, before the block is removed. */
function keepLines(block: HtmlElement): void {
	if (!isEmpty(block)) {
		breakLine(block, 'previousSibling');
		breakLine(block, 'nextSibling');
	} else if (isWords(block.previousSibling) && isWords(block.nextSibling)) {
		block.before(createElement('br'));
	}
	if (block.nodeName === 'PRE') spellOutLines(block);
}

/**
 * Turns the line breaks and indents of preformatted text into `br` elements and non-breaking spaces, which
 * are kept in any other element.
 */
function spellOutLines(pre: HtmlElement): void {
	// A page doesn't show the last line break of preformatted text.
	let last: HtmlNode | null = pre;
	while (isElement(last)) last = last.lastChild;
	if (isText(last)) last.data = last.data.replace(/\n$/, '');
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
