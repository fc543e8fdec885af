import { NO_ATTRIBUTES, type HtmlAttribute } from '../parse/attributes';
import { ClassList } from './class-list';
import { datasetOf } from './dataset';
import { parseInto } from '../parse/parse';
import { findAround, findWithin, matcherOf } from './select';
import { readStyle, type InlineStyle } from './style';
import { FOREIGN, tagOf, type Tag } from '../tags';
import { textIn, writeChildren, writeNode } from './write';

/**
 * A node of an HTML tree. Names and meanings are those of the browser's document model, except that a list of
 * nodes doesn't follow later changes.
 */
export abstract class HtmlNode {
	/** 1 for an element, 3 for text, 8 for a comment. */
	readonly nodeType!: 1 | 3 | 8;
	/**
	 * The name in capitals for an HTML element, as written for an element of a drawing, "#text" for a text
	 * and "#comment" for a comment.
	 */
	abstract readonly nodeName: string;
	parentNode!: HtmlElement | null;
	previousSibling!: HtmlNode | null;
	nextSibling!: HtmlNode | null;

	abstract nodeValue: string | null;
	abstract textContent: string;

	get previousElementSibling(): HtmlElement | null {
		let node = this.previousSibling;
		while (node && !isElement(node)) node = node.previousSibling;
		return node;
	}

	get nextElementSibling(): HtmlElement | null {
		let node = this.nextSibling;
		while (node && !isElement(node)) node = node.nextSibling;
		return node;
	}

	/** Removes the node with all its content from its tree. */
	remove(): void {
		const { parentNode, previousSibling, nextSibling } = this;
		if (!parentNode) return;
		if (previousSibling) previousSibling.nextSibling = nextSibling;
		else parentNode.firstChild = nextSibling;
		if (nextSibling) nextSibling.previousSibling = previousSibling;
		else parentNode.lastChild = previousSibling;
		parentNode.forgetList();
		this.parentNode = this.previousSibling = this.nextSibling = null;
	}

	before(...nodes: (HtmlNode | string)[]): void {
		for (const node of nodes) this.parentNode?.insertBefore(nodeOf(node), this);
	}

	after(...nodes: (HtmlNode | string)[]): void {
		const { parentNode } = this;
		let next = this.nextSibling;
		while (next && nodes.includes(next)) next = next.nextSibling;
		for (const node of nodes) parentNode?.insertBefore(nodeOf(node), next);
	}

	/** Replaces this node with other nodes. */
	replaceWith(...nodes: (HtmlNode | string)[]): void {
		this.after(...nodes);
		if (!nodes.includes(this)) this.remove();
	}
}

/** A text or a comment. */
export class HtmlData extends HtmlNode {
	data!: string;

	override get nodeName(): string {
		return this.nodeType === 3 ? '#text' : '#comment';
	}

	override get nodeValue(): string {
		return this.data;
	}
	override set nodeValue(text: string) {
		this.data = text;
	}
	override get textContent(): string {
		return this.data;
	}
	override set textContent(text: string) {
		this.data = text;
	}
}

export class HtmlElement extends HtmlNode {
	readonly tag!: Tag;
	override get nodeName(): string {
		return this.tag.nodeName;
	}
	/** The attributes in the order of the markup. The list is replaced, never changed in place. */
	attributes!: readonly HtmlAttribute[];
	firstChild!: HtmlNode | null;
	lastChild!: HtmlNode | null;
	private list!: readonly HtmlNode[] | null;

	/** The tag's name in lower case, except for parts of drawings whose names hold capitals. */
	get localName(): string {
		return this.tag.name;
	}

	get childNodes(): readonly HtmlNode[] {
		return (this.list ??= listOf(this.firstChild));
	}

	get children(): readonly HtmlElement[] {
		return this.childNodes.filter(isElement);
	}

	get firstElementChild(): HtmlElement | null {
		const first = this.firstChild;
		return !first || isElement(first) ? first : first.nextElementSibling;
	}

	get lastElementChild(): HtmlElement | null {
		const last = this.lastChild;
		return !last || isElement(last) ? last : last.previousElementSibling;
	}

	/** Must be called by the tree's own methods whenever the children have changed. */
	forgetList(): void {
		this.list = null;
	}

	// Text and markup

	override get nodeValue(): null {
		return null;
	}

	override get textContent(): string {
		return textIn(this);
	}
	override set textContent(text: string) {
		this.clear();
		if (text) this.addText(text);
	}

	get innerHTML(): string {
		return writeChildren(this);
	}
	set innerHTML(html: string) {
		this.clear();
		parseInto(this, html);
	}

	get outerHTML(): string {
		return writeNode(this);
	}

	// Children

	/** Inserts a node before a child, or at the end. A node that is already in a tree is moved. */
	insertBefore<Node extends HtmlNode>(node: Node, next: HtmlNode | null): Node {
		if (node === next) return node;
		if (
			node === (this as HtmlNode) ||
			(isElement(node) && node.firstChild && node.contains(this))
		) {
			throw new Error('An element cannot hold itself.');
		}
		if (next && next.parentNode !== this) throw new Error('The next node is no child.');
		node.remove();
		const previous = next ? next.previousSibling : this.lastChild;
		node.parentNode = this;
		node.previousSibling = previous;
		node.nextSibling = next;
		if (previous) previous.nextSibling = node;
		else this.firstChild = node;
		if (next) next.previousSibling = node;
		else this.lastChild = node;
		this.list = null;
		return node;
	}

	appendChild<Node extends HtmlNode>(node: Node): Node {
		return this.insertBefore(node, null);
	}

	append(...nodes: (HtmlNode | string)[]): void {
		for (const node of nodes) this.insertBefore(nodeOf(node), null);
	}

	contains(node: HtmlNode | null): boolean {
		for (let at = node; at; at = at.parentNode) if (at === this) return true;
		return false;
	}

	/** Returns a copy of the element without its children. */
	cloneNode(): HtmlElement {
		return newElement(this.tag, this.attributes, null);
	}

	private clear(): void {
		while (this.lastChild) this.lastChild.remove();
	}

	// The next methods are for the parser, which only adds nodes at the end and doesn't read `childNodes`
	// meanwhile. To save time, they don't call `forgetList`. So a list that `childNodes` has cached before
	// would lack the new nodes.

	addElement(tag: Tag, attributes: readonly HtmlAttribute[]): HtmlElement {
		const element = newElement(tag, attributes, this);
		const last = this.lastChild;
		if (last) last.nextSibling = element;
		else this.firstChild = element;
		this.lastChild = element;
		return element;
	}

	/** Adds text, to the last child if that is a text already. */
	addText(data: string): void {
		const last = this.lastChild;
		if (last && last.nodeType === 3) (last as HtmlData).data += data;
		else this.addData(3, data);
	}

	addComment(data: string): void {
		this.addData(8, data);
	}

	private addData(nodeType: 3 | 8, data: string): void {
		const node = newData(nodeType, data, this);
		const last = this.lastChild;
		if (last) last.nextSibling = node;
		else this.firstChild = node;
		this.lastChild = node;
	}

	// Attributes

	getAttribute(name: string): string | null {
		const { attributes } = this;
		for (let index = 0; index < attributes.length; index++) {
			const attribute = attributes[index]!;
			if (attribute.name === name) return attribute.value;
		}
		const written = this.attributeName(name);
		return written === name ? null : this.getAttribute(written);
	}

	hasAttribute(name: string): boolean {
		return this.getAttribute(name) !== null;
	}

	setAttribute(name: string, value: string): void {
		name = this.attributeName(name);
		const attribute = { name, value: String(value) };
		this.attributes = this.hasAttribute(name)
			? this.attributes.map((other) => (other.name === name ? attribute : other))
			: [...this.attributes, attribute];
	}

	removeAttribute(name: string): void {
		name = this.attributeName(name);
		if (this.hasAttribute(name)) {
			this.attributes = this.attributes.filter((attribute) => attribute.name !== name);
		}
	}

	private attributeName(name: string): string {
		return this.tag.is & FOREIGN ? name : name.toLowerCase();
	}

	get id(): string {
		return this.getAttribute('id') ?? '';
	}
	set id(id: string) {
		this.setAttribute('id', id);
	}

	get className(): string {
		return this.getAttribute('class') ?? '';
	}
	set className(names: string) {
		this.setAttribute('class', names);
	}

	get classList(): ClassList {
		return new ClassList(this);
	}

	/** The attributes "data-…": `customText` stands for "data-custom-text". */
	get dataset(): Record<string, string | undefined> {
		return datasetOf(this);
	}

	/** The declarations of the `style` attribute, by property names in camel case. */
	get style(): InlineStyle {
		return readStyle(this.getAttribute('style') ?? '');
	}

	// Selectors

	matches(selector: string): boolean {
		return matcherOf(selector)(this, this);
	}

	/** Returns the nearest match among the element itself and its ancestors. */
	closest(selector: string): HtmlElement | null {
		return findAround(this, selector);
	}

	querySelector(selector: string): HtmlElement | null {
		return findWithin(this, selector, 1)[0] ?? null;
	}

	querySelectorAll(selector: string): HtmlElement[] {
		return findWithin(this, selector);
	}
}

function listOf(first: HtmlNode | null): HtmlNode[] {
	const list: HtmlNode[] = [];
	for (let node = first; node; node = node.nextSibling) list.push(node);
	return list;
}

export function isElement(node: HtmlNode | null | undefined): node is HtmlElement {
	return node?.nodeType === 1;
}

export function isText(node: HtmlNode | null | undefined): node is HtmlData {
	return node?.nodeType === 3;
}

// Nodes are created as object literals. With so many fields, the phone's script engine creates a literal
// several times faster than it runs a constructor, and every block of a post needs a tree.

const ELEMENT = HtmlElement.prototype;
const DATA = HtmlData.prototype;

function newElement(
	tag: Tag,
	attributes: readonly HtmlAttribute[],
	parentNode: HtmlElement | null,
): HtmlElement {
	return {
		nodeType: 1,
		tag,
		attributes,
		parentNode,
		previousSibling: parentNode && parentNode.lastChild,
		nextSibling: null,
		firstChild: null,
		lastChild: null,
		list: null,
		__proto__: ELEMENT,
	} as unknown as HtmlElement;
}

function newData(nodeType: 3 | 8, data: string, parentNode: HtmlElement | null): HtmlData {
	return {
		nodeType,
		data,
		parentNode,
		previousSibling: parentNode && parentNode.lastChild,
		nextSibling: null,
		__proto__: DATA,
	} as unknown as HtmlData;
}

export function createElement(
	tagName: string,
	attributes: Readonly<Record<string, string>> = {},
): HtmlElement {
	const pairs = Object.entries(attributes).map(([name, value]) => ({ name, value }));
	return newElement(tagOf(tagName), pairs.length ? pairs : NO_ATTRIBUTES, null);
}

const nodeOf = (node: HtmlNode | string) =>
	typeof node === 'string' ? newData(3, node, null) : node;

/** Returns the body of a new document with this HTML, read as a browser would read it. */
export function createBody(html = ''): HtmlElement {
	const body = newElement(tagOf('body'), NO_ATTRIBUTES, null);
	parseInto(body, html);
	return body;
}
