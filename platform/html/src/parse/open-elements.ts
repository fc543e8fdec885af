import {
	ENDS_ITSELF,
	FITS_FRAME,
	FOREIGN,
	FORM,
	FORMATTING,
	ISLAND,
	SCOPE,
	SPECIAL,
	TABLE,
	TABLE_FRAME,
	type Tag,
} from '../tags';
import type { HtmlElement } from '../tree/tree';
import type { HtmlAttribute } from './attributes';

/**
 * Elements below this depth stand beside each other. Browsers do so too, further down; the phone's
 * script engine can't follow a tree through array methods for much longer than this.
 */
const MAX_DEPTH = 100;

/** How often formats may go on in a further block, so that unclosed ones can't multiply a text's size. */
const MOST_RESUMED = 10_000;

/**
 * The elements that the reader is inside of, and where new content goes among them. Each has an
 * index, its depth. The root, at 0, never ends: as the result of a search, 0 stands for none.
 */
export class OpenElements {
	/** Those behind `depth` have ended. Phones' engines take long to add to a list and remove from it. */
	readonly elements: HtmlElement[];
	depth = 0;
	/** The innermost one. */
	current: HtmlElement;
	/** How many more have begun below the greatest depth. */
	tooDeep = 0;
	/**
	 * Formats that ended with the block round them and go on with the next text, the outermost
	 * first. A null keeps those apart that wait outside of the table cell that is being read.
	 */
	readonly waiting: (HtmlElement | null)[] = [];
	private resumed = 0;
	/** Whether a form goes on, be it within elements that ended: another one can't begin before its end tag. */
	hasForm = false;

	constructor(root: HtmlElement) {
		this.elements = [root];
		this.current = root;
	}

	/** The index of the nearest element of that name, or 0 when one with the boundary's traits is nearer. */
	nearest(name: string, boundary = 0): number {
		const { elements } = this;
		for (let at = this.depth; at > 0; at--) {
			const { tag } = elements[at]!;
			if (tag.name === name && !(tag.is & FOREIGN)) return at;
			if (tag.is & boundary) return 0;
		}
		return 0;
	}

	/** Adds an element to the innermost one, or in front of a table that can't hold it. */
	insert(tag: Tag, attributes: readonly HtmlAttribute[]): HtmlElement {
		const { current } = this;
		const element = current.addElement(tag, attributes);
		if (current.tag.is & TABLE_FRAME && !(tag.is & FITS_FRAME)) this.moveOut(element);
		return element;
	}

	insertText(text: string): void {
		if (this.waiting.length) this.resumeFormats();
		if (this.current.tag.is & TABLE_FRAME) this.moveOut(text);
		else this.current.addText(text);
	}

	/** Puts in front of the table what it can't hold. */
	private moveOut(content: HtmlElement | string): void {
		let at = this.depth;
		while (at > 0 && !(this.elements[at]!.tag.is & TABLE)) at--;
		const table = this.elements[at]!;
		// The parts of a table may be read on their own, or stand in a template.
		const isAlone = !at || table.tag.name !== 'table';
		const before = isAlone ? table.lastChild : table.previousSibling;
		if (typeof content === 'string' && before?.nodeType === 3) before.nodeValue += content;
		else if (isAlone) table.append(content);
		else table.before(content);
	}

	/** What follows goes into this element, which was inserted just now. */
	begin(element: HtmlElement): void {
		if (this.depth >= MAX_DEPTH) {
			this.tooDeep++;
			return;
		}
		if (element.tag.is & ISLAND && this.waiting.length) this.waiting.push(null);
		this.elements[++this.depth] = element;
		this.current = element;
	}

	/** Ends the element at that index and all within it. Formats among these wait to go on. */
	end(index: number): void {
		if (!index) return;
		for (; this.depth >= index; this.depth--) {
			const element = this.elements[this.depth]!;
			if (element.tag.is & FORMATTING) this.wait(element);
			else if (element.tag.is & ISLAND) this.forgetFormats();
		}
		this.current = this.elements[this.depth]!;
	}

	endCurrent(): void {
		this.end(this.depth);
	}

	/** Ends the innermost elements that need no end tag, up to one of the name given. */
	endThoseWithoutEnd(except?: string): void {
		while (this.current.tag.is & ENDS_ITSELF && this.current.tag.name !== except && this.depth) {
			this.endCurrent();
		}
	}

	/** Ends the innermost element by its own end tag. False when that needs a closer look. */
	endSimply(): boolean {
		if (!this.depth || this.tooDeep || this.waiting.length || this.current.tag.is & FORM)
			return false;
		this.current = this.elements[--this.depth]!;
		return true;
	}

	/** What follows no longer goes into this element, but still into those that began within it. */
	leave(element: HtmlElement): void {
		const at = this.elements.lastIndexOf(element, this.depth);
		if (at > 0) this.replace(at, at, []);
	}

	/** Puts others in the place of the open elements from one index to another. */
	private replace(from: number, to: number, others: readonly HtmlElement[]): void {
		const count = to - from + 1;
		this.elements.splice(from, count, ...others);
		this.depth += others.length - count;
		this.current = this.elements[this.depth]!;
	}

	/** A format that was open round all others that wait. More than three alike look no different. */
	private wait(format: HtmlElement): void {
		const { waiting } = this;
		const first = waiting.lastIndexOf(null) + 1;
		let alike = 0;
		for (let at = first; at < waiting.length; at++) {
			if (isAlike(waiting[at]!, format) && ++alike === 3) return;
		}
		waiting.splice(first, 0, format);
	}

	private forgetFormats(): void {
		this.waiting.length = Math.max(0, this.waiting.lastIndexOf(null));
	}

	resumeFormats(): void {
		if (!this.waiting.length) return;
		const formats = this.waiting.splice(this.waiting.lastIndexOf(null) + 1);
		this.resumed += formats.length;
		if (this.resumed > MOST_RESUMED || this.depth + formats.length > MAX_DEPTH) return;
		for (const format of formats) this.begin(this.insert(format!.tag, format!.attributes));
	}

	/**
	 * Ends a format by its end tag. When blocks began inside it, the format goes on round what they
	 * hold so far, and ends there.
	 */
	endFormat(name: string): void {
		const { elements, waiting } = this;
		for (let at = waiting.length - 1; waiting[at]; at--) {
			if (waiting[at]!.tag.name === name) {
				waiting.splice(at, 1);
				return;
			}
		}
		for (let round = 0; round < 8; round++) {
			const at = this.nearest(name, SCOPE);
			if (!at) return;
			let block = at + 1;
			while (block <= this.depth && !(elements[block]!.tag.is & SPECIAL)) block++;
			if (block > this.depth) {
				this.end(at + 1);
				this.current = elements[--this.depth]!;
				return;
			}
			this.splitFormat(at, block);
		}
	}

	/** Takes the block at one index out of the format at another, and puts the format into the block. */
	private splitFormat(at: number, blockAt: number): void {
		const { elements } = this;
		const block = elements[blockAt]!;
		const between: HtmlElement[] = [];
		let outermost = block;
		for (let index = blockAt - 1; index > at; index--) {
			const element = elements[index]!;
			if (!(element.tag.is & FORMATTING) || blockAt - index > 3) continue;
			const copy = element.cloneNode();
			copy.appendChild(outermost);
			between.unshift(copy);
			outermost = copy;
		}
		const parent = elements[at - 1]!;
		if (parent.tag.is & TABLE_FRAME) this.moveOut(outermost);
		else parent.appendChild(outermost);

		const format = elements[at]!.cloneNode();
		while (block.firstChild) format.appendChild(block.firstChild);
		block.appendChild(format);
		this.replace(at, blockAt, [...between, block, format]);
	}
}

function isAlike(one: HtmlElement, other: HtmlElement): boolean {
	return (
		one.tag.name === other.tag.name &&
		one.attributes.length === other.attributes.length &&
		one.attributes.every(({ name, value }, index) => {
			const attribute = other.attributes[index]!;
			return attribute.name === name && attribute.value === value;
		})
	);
}
