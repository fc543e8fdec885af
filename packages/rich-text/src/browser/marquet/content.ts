/**
 * Reads and edits the content of a field in the page. A line break is the character "\n" of a text node, so a
 * `br` element has no meaning of its own: the browser and `closeContent` add one to keep an empty last line
 * open to the caret.
 *
 * Positions count characters. An object such as a picture counts as one character, and a node that shows
 * nothing as none.
 */
import { OBJECT, TAG, isActing, wake } from '../asleep';

const OBJECTS =
	'audio,canvas,embed,hr,iframe,img,input,math,object,picture,select,svg,textarea,video';
const UNSEEN = 'base,link,meta,noscript,script,style,template';
/** The objects that are shown in the page as they are. */
const SHOWN = 'hr,img,picture';

type Leaf = Text | Element;

function* leaves(root: Node): Generator<Leaf> {
	for (const node of root.childNodes) {
		if (node instanceof Text) yield node;
		else if (!(node instanceof Element)) continue;
		else if (node.matches(`${SHOWN},span[${OBJECT}]`)) yield node;
		else yield* leaves(node);
	}
}

const sizeOf = (leaf: Leaf) => (leaf instanceof Text ? leaf.length : 1);

export function lengthOf(root: Node): number {
	let length = 0;
	for (const leaf of leaves(root)) length += sizeOf(leaf);
	return length;
}

/**
 * Returns the nodes for the markup of a field, made safe for the page: nothing in them runs, loads or takes
 * the focus.
 */
export function readContent(html: string): DocumentFragment {
	const template = document.createElement('template');
	template.innerHTML = html;
	const { content } = template;
	for (const element of content.querySelectorAll('*')) {
		if (element.matches(UNSEEN)) element.replaceWith(standInFor(element, 'template'));
		else if (element.matches(OBJECTS) && !element.matches(SHOWN))
			element.replaceWith(standInFor(element, 'span'));
		else putToSleep(element);
	}
	for (const lineBreak of content.querySelectorAll('br')) lineBreak.replaceWith('\n');
	content.normalize();
	return content;
}

function standInFor({ outerHTML }: Element, tagName: 'span' | 'template'): Element {
	const standIn = document.createElement(tagName);
	standIn.setAttribute(OBJECT, outerHTML);
	standIn.contentEditable = 'false';
	return standIn;
}

function putToSleep(element: Element): void {
	const acting = [...element.attributes].filter(({ name, value }) =>
		isActing(element.localName, name, value),
	);
	if (acting.length === 0) return;
	const { outerHTML } = element.cloneNode() as Element;
	for (const attribute of acting) element.removeAttributeNode(attribute);
	element.setAttribute(TAG, outerHTML);
}

const TAG_OR_BREAK = /<!--[^]*?-->|<(?:"[^"]*"|[^">])*>|\n/g;

/**
 * Returns the element's content as the HTML of a native text. `readContent` creates the same nodes from that
 * again.
 */
export function writeContent(root: Element): string {
	const html = root.innerHTML.replace(TAG_OR_BREAK, (piece) => {
		if (piece === '\n') return '<br>';
		return piece === '<br>' ? '' : piece;
	});
	if (!root.querySelector(`[${OBJECT}],[${TAG}]`)) return html;
	const template = document.createElement('template');
	template.innerHTML = html;
	wake(template.content);
	return template.innerHTML;
}

/**
 * Adds the `br` that lets the caret stand in an empty field or an empty last line, and removes all others. Any
 * text of several lines gets one: where a composition replaces the whole last line, Firefox removes this line
 * first, and would go on in the line above.
 */
export function closeContent(root: Element): void {
	const isOpen = lengthOf(root) === 0 || root.textContent.includes('\n');
	const fillers = root.querySelectorAll('br');
	if (isOpen && fillers.length === 1 && root.lastChild === fillers[0]) return;
	for (const filler of fillers) filler.remove();
	if (isOpen) root.append(document.createElement('br'));
}

/** Returns the position in the field of a DOM point. */
export function positionOf(root: Node, container: Node, offset: number): number {
	const isText = container instanceof Text;
	const before = document.createRange();
	before.setStart(root, 0);
	before.setEnd(container, offset);
	let position = 0;
	for (const leaf of leaves(root)) {
		if (leaf === container) return position + offset;
		// `intersectsNode` is slow. If the point is in a text node, the loop ends at that node, and all
		// leaves before it count.
		if (!isText && !before.intersectsNode(leaf)) break;
		position += sizeOf(leaf);
	}
	return position;
}

/** Returns the DOM point of a position, right after the preceding character if there is one. */
export function pointAt(root: Node, position: number): [container: Node, offset: number] {
	let rest = position;
	let last: Leaf | undefined;
	for (const leaf of leaves(root)) {
		if (leaf instanceof Text && rest <= leaf.length) return [leaf, rest];
		if (rest === 0) return besides(leaf, 0);
		rest -= sizeOf(leaf);
		last = leaf;
	}
	return last ? besides(last, 1) : [root, 0];
}

/**
 * Returns the DOM point where the caret stands at a position. For Firefox, the end of a text node is in the
 * line above if the node ends with a line break, and the End key would move the caret there.
 */
export function caretAt(root: Node, position: number): [container: Node, offset: number] {
	const [container, offset] = pointAt(root, position);
	const opensLine = container instanceof Text && container.data.endsWith('\n');
	if (!opensLine || offset < container.length) return [container, offset];
	const range = document.createRange();
	range.setStartAfter(container);
	return [range.startContainer, range.startOffset];
}

function besides(leaf: Leaf, side: 0 | 1): [Node, number] {
	if (leaf instanceof Text) return [leaf, side * leaf.length];
	const parent = leaf.parentNode!;
	return [parent, [...parent.childNodes].indexOf(leaf) + side];
}

/** Returns the DOM point right before the character at a position. */
function pointBefore(root: Node, position: number): [container: Node, offset: number] {
	let rest = position;
	for (const leaf of leaves(root)) {
		if (rest < sizeOf(leaf)) return leaf instanceof Text ? [leaf, rest] : besides(leaf, 0);
		rest -= sizeOf(leaf);
	}
	return pointAt(root, position);
}

/** Returns the range of exactly these characters: nodes at its edges that show nothing stay outside. */
function rangeOf(root: Node, start: number, end: number): Range {
	const range = document.createRange();
	range.setStart(...pointBefore(root, start));
	range.setEnd(...pointAt(root, end));
	return range;
}

/** Removes the text between two positions, and the elements that this leaves empty. */
export function removeText(root: Element, start: number, end: number): void {
	if (start === end) return;
	const range = rangeOf(root, start, end);
	const edges = [range.startContainer, range.endContainer];
	range.deleteContents();
	for (const edge of edges) dropIfEmpty(root, edge);
	root.normalize();
}

function dropIfEmpty(root: Node, from: Node): void {
	let node = from;
	let parent = node.parentNode;
	while (parent && node !== root && !(node instanceof Text ? node.length : node.hasChildNodes())) {
		parent.removeChild(node);
		node = parent;
		parent = node.parentNode;
	}
}

/**
 * Returns the elements that a text should stand in, given the elements around it now. Both lists begin with
 * the outermost element.
 */
export type ChooseElements = (around: readonly Element[], text: Text) => Element[];

/**
 * Replaces the text between two positions. The new text begins in the elements of the last replaced letter, so that a
 * link isn't cut in two.
 */
export function replaceText(
	root: Element,
	start: number,
	end: number,
	text: string,
	choose: ChooseElements,
): void {
	if (text) {
		const [container, offset] = pointAt(root, end);
		if (container instanceof Text) container.insertData(offset, text);
		else container.insertBefore(new Text(text), container.childNodes[offset] ?? null);
	}
	removeText(root, start, end);
	formatText(root, start, start + text.length, choose);
}

/**
 * Moves the text between two positions into the elements that `choose` returns. Both positions must be in the
 * same text node.
 */
export function formatText(
	root: Element,
	start: number,
	end: number,
	choose: ChooseElements,
): void {
	const [container, offset] = pointAt(root, end);
	if (start === end || !(container instanceof Text) || offset < end - start) return;
	const around = elementsAround(root, container);
	// Most typed letters are in the right elements already. Splitting the text node for each letter would
	// make the browser redraw it.
	if (hasSameItems(choose(around, container), around)) return;
	if (offset < container.length) container.splitText(offset);
	const text = offset > end - start ? container.splitText(offset - (end - start)) : container;

	const chosen = choose(around, text);
	let shared = 0;
	while (around[shared] && around[shared] === chosen[shared]) shared++;
	if (around[shared]) liftOutOf(text, around[shared]!);
	let content: ChildNode = text;
	for (const element of chosen.slice(shared).reverse()) {
		const wrapper = element.cloneNode(false) as Element;
		content.replaceWith(wrapper);
		wrapper.append(content);
		content = wrapper;
	}
	joinNext(content.previousSibling);
	joinNext(content);
	root.normalize();
}

/** Whether two elements have the same tag, as both parts of a divided link do. */
export const isSameTag = (one: Element, other: Element): boolean =>
	one.cloneNode().isEqualNode(other.cloneNode());

export const hasTag = (elements: readonly Element[], element: Element): boolean =>
	elements.some((other) => isSameTag(other, element));

/** Moves what an element holds into the next one if both have the same tag. */
function joinNext(node: ChildNode | null): void {
	const next = node?.nextSibling;
	if (!(node instanceof Element && next instanceof Element && isSameTag(node, next))) return;
	next.prepend(...node.childNodes);
	node.remove();
}

/** Returns the elements around a node, beginning with the outermost. An element is one of its own. */
function elementsAround(root: Element, node: Node): Element[] {
	const around: Element[] = [];
	for (let one: Node | null = node; one && one !== root; one = one.parentNode) {
		if (one instanceof Element) around.unshift(one);
	}
	return around;
}

/**
 * Returns the elements that hold all the text between two positions, beginning with the outermost. The number of a
 * footnote has none, as nobody can write there.
 */
export function elementsOf(root: Element, start: number, end: number): Element[] {
	const elements = elementsAround(root, rangeOf(root, start, end).commonAncestorContainer);
	return elements.some((element) => element.hasAttribute('data-fn')) ? [] : elements;
}

const hasSameItems = (a: readonly unknown[], b: readonly unknown[]) =>
	a.length === b.length && a.every((item, index) => item === b[index]);

/** Splits the elements around a node, up to `outermost`, in two, and puts the node between the halves. */
function liftOutOf(node: ChildNode, outermost: Element): void {
	const following = document.createRange();
	following.setStartAfter(node);
	following.setEndAfter(outermost);
	const rest = following.extractContents();
	const parent = outermost.parentNode!;
	const emptied = node.parentNode!;
	let clone: Node = rest;
	for (let cut: Node = emptied; cut !== parent; cut = cut.parentNode!) clone = clone.firstChild!;
	dropIfEmpty(rest, clone);
	outermost.after(node, rest);
	dropIfEmpty(parent, emptied);
}

/** Whether an element has visible content both before and after one of its texts. */
export function reachesAround(element: Element, text: Text): boolean {
	const filled = [...leaves(element)].filter((leaf) => sizeOf(leaf) > 0);
	return filled[0] !== text && filled.at(-1) !== text;
}
