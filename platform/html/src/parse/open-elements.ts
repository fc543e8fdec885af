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
 * The greatest depth at which an element can contain others. Deeper elements become siblings. Browsers have
 * such a limit too, but this one is lower, because the phone's script engine fails when array methods go
 * through a much deeper tree.
 */
const MAX_DEPTH = 100;

/**
 * How often formats can continue in a further block. Without this limit, formats that are never closed could
 * multiply the size of a text.
 */
const MOST_RESUMED = 10_000;

/**
 * The elements that are open at the current position of the parser. The index of each is its depth. The root
 * has index 0 and never ends, so a search returns 0 if it finds nothing.
 */
export class OpenElements {
	/**
	 * The open elements up to index `depth`. Later ones have ended, but stay in the list: phone engines are
	 * slow at adding and removing items.
	 */
	readonly elements: HtmlElement[];
	depth = 0;
	/** The innermost open element. */
	current: HtmlElement;
	/** The number of open elements beyond the greatest depth. */
	tooDeep = 0;
	/**
	 * The formats that ended with the block around them and continue in the next text, beginning with the
	 * outermost. A null comes after the formats that wait outside of the current table cell.
	 */
	readonly waiting: (HtmlElement | null)[] = [];
	private resumed = 0;
	/**
	 * Whether a form is open, even if only within elements that have ended: no other form can begin before
	 * its end tag.
	 */
	hasForm = false;

	constructor(root: HtmlElement) {
		this.elements = [root];
		this.current = root;
	}

	/**
	 * Returns the index of the nearest open element with this name. Returns 0 if there is none, or if an
	 * element with one of the boundary's traits is nearer.
	 */
	nearest(name: string, boundary = 0): number {
		const { elements } = this;
		for (let at = this.depth; at > 0; at--) {
			const { tag } = elements[at]!;
			if (tag.name === name && !(tag.is & FOREIGN)) return at;
			if (tag.is & boundary) return 0;
		}
		return 0;
	}

	/**
	 * Adds an element to the innermost open one. If that is a part of a table that can't contain the element,
	 * the element goes in front of the table.
	 */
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

	/** Puts content that a table can't contain in front of the table. */
	private moveOut(content: HtmlElement | string): void {
		let at = this.depth;
		while (at > 0 && !(this.elements[at]!.tag.is & TABLE)) at--;
		const table = this.elements[at]!;
		// There may be no `table` element: the parts of a table can be read on their own, or be in a
		// template.
		const isAlone = !at || table.tag.name !== 'table';
		const before = isAlone ? table.lastChild : table.previousSibling;
		if (typeof content === 'string' && before?.nodeType === 3) before.nodeValue += content;
		else if (isAlone) table.append(content);
		else table.before(content);
	}

	/** Opens an element that was just inserted, so that the following content goes into it. */
	begin(element: HtmlElement): void {
		if (this.depth >= MAX_DEPTH) {
			this.tooDeep++;
			return;
		}
		if (element.tag.is & ISLAND && this.waiting.length) this.waiting.push(null);
		this.elements[++this.depth] = element;
		this.current = element;
	}

	/** Ends the element at this index and all elements within it. Formats among them wait to continue. */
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

	/** Ends the innermost elements that need no end tag, up to an element with the name `except`. */
	endThoseWithoutEnd(except?: string): void {
		while (this.current.tag.is & ENDS_ITSELF && this.current.tag.name !== except && this.depth) {
			this.endCurrent();
		}
	}

	/**
	 * Ends the innermost element at its own end tag. Returns false if the end tag may have other effects,
	 * which `endElement` handles.
	 */
	endSimply(): boolean {
		if (!this.depth || this.tooDeep || this.waiting.length || this.current.tag.is & FORM)
			return false;
		this.current = this.elements[--this.depth]!;
		return true;
	}

	/** Closes an element for the following content, but leaves the elements open that began within it. */
	leave(element: HtmlElement): void {
		const at = this.elements.lastIndexOf(element, this.depth);
		if (at > 0) this.replace(at, at, []);
	}

	/** Replaces the open elements between two indexes, both included, with others. */
	private replace(from: number, to: number, others: readonly HtmlElement[]): void {
		const count = to - from + 1;
		this.elements.splice(from, count, ...others);
		this.depth += others.length - count;
		this.current = this.elements[this.depth]!;
	}

	/**
	 * Lets a format wait that was open around all formats that wait already. A fourth equal format is
	 * dropped, as it wouldn't change how the text looks.
	 */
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
	 * Ends a format at its end tag. If blocks began within the format, the format continues around the
	 * content that they have so far, and ends there.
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

	/**
	 * Moves the block at `blockAt` out of the format at `at`, and puts a copy of the format around the
	 * block's content.
	 */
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
