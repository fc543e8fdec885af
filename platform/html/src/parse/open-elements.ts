import { FITS_FRAME, FORMATTING, ISLAND, SCOPE, SPECIAL, TABLE_FRAME, type Tag } from '../tags';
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
 * The elements that the reader is inside of, the innermost last, and where new content goes among
 * them. The first one is the root, which never ends: its index, 0, stands for none.
 */
export class OpenElements {
	readonly elements: HtmlElement[];
	/** The innermost one. */
	current: HtmlElement;
	/** How many more have begun below the greatest depth. */
	tooDeep = 0;
	/**
	 * Formats that ended with the block round them and go on with the next text, the outermost
	 * first. A null keeps those apart that wait outside of the table cell that is being read.
	 */
	private readonly waiting: (HtmlElement | null)[] = [];
	private resumed = 0;

	constructor(root: HtmlElement) {
		this.elements = [root];
		this.current = root;
	}

	/** The index of the nearest element of that name, or 0 when one with the boundary's traits is nearer. */
	nearest(name: string, boundary = 0): number {
		for (let at = this.elements.length - 1; at > 0; at--) {
			const { tag } = this.elements[at]!;
			if (tag.name === name) return at;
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
		if (!(this.current.tag.is & TABLE_FRAME)) {
			this.current.addText(text);
			return;
		}
		const table = this.elements[this.nearest('table')]!;
		const before = table.previousSibling;
		if (table === this.elements[0]) table.addText(text);
		else if (before?.nodeType === 3) before.nodeValue += text;
		else table.before(text);
	}

	private moveOut(element: HtmlElement): void {
		const table = this.elements[this.nearest('table')]!;
		if (table === this.elements[0]) table.appendChild(element);
		else table.before(element);
	}

	/** What follows goes into this element, which was inserted just now. */
	begin(element: HtmlElement): void {
		if (this.tooDeep || this.elements.length > MAX_DEPTH) {
			this.tooDeep++;
			return;
		}
		if (element.tag.is & ISLAND && this.waiting.length) this.waiting.push(null);
		this.elements.push(element);
		this.current = element;
	}

	/** Ends the element at that index and all within it. Formats among these wait to go on. */
	end(index: number): void {
		if (!index) return;
		while (this.elements.length > index) {
			const element = this.elements.pop()!;
			if (element.tag.is & FORMATTING) this.wait(element);
			else if (element.tag.is & ISLAND) this.forgetFormats();
		}
		this.findCurrent();
	}

	endCurrent(): void {
		this.end(this.elements.length - 1);
	}

	/** Ends the innermost element by its own end tag. False when that needs a closer look. */
	endSimply(): boolean {
		if (this.elements.length === 1 || this.tooDeep || this.waiting.length) return false;
		this.elements.pop();
		this.findCurrent();
		return true;
	}

	private findCurrent(): void {
		this.current = this.elements[this.elements.length - 1]!;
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
		if (this.resumed > MOST_RESUMED || this.elements.length + formats.length > MAX_DEPTH) return;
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
			while (block < elements.length && !(elements[block]!.tag.is & SPECIAL)) block++;
			if (block === elements.length) {
				this.end(at + 1);
				elements.pop();
				this.findCurrent();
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
		elements.splice(at, blockAt - at + 1, ...between, block, format);
		this.findCurrent();
	}

	/** Ends the link round a new one: links don't stand within links. */
	endLink(): void {
		const link = this.elements[this.nearest('a', ISLAND)]!;
		this.endFormat('a');
		// It may be out of an end tag's reach.
		const left = this.elements.lastIndexOf(link);
		if (left > 0) {
			this.elements.splice(left, 1);
			this.findCurrent();
		}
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
