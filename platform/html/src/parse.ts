import { readAttributes, type Cursor, type HtmlAttribute } from './attributes';
import { decodeAttribute, decodeEntities } from './character-references';
import { endOfName, endOfText, isLetter, nextMarkup, readComment } from './scan';
import {
	BUTTON,
	CLOSES_PARAGRAPH,
	EATS_LINE_BREAK,
	ENDS_DRAWING,
	ENDS_OTHERS,
	FITS_FRAME,
	FOREIGN,
	foreignTagOf,
	FORMATTING,
	HEADING,
	HOLDS_HTML,
	ISLAND,
	LIST,
	OUTSIDE_BODY,
	PLAIN_TEXT,
	RAW_TEXT,
	SCOPE,
	SPECIAL,
	TABLE,
	TABLE_FRAME,
	TABLE_PART,
	tagOf,
	UNFORMATTED,
	VOID,
	type Tag,
} from './tags';
import type { HtmlElement } from './tree';

/**
 * Elements below this depth stand beside each other. Browsers do so too, further down; the phone's
 * script engine can't follow a tree through array methods for much longer than this.
 */
const MAX_DEPTH = 100;

/** How often formats may go on in a further block, so that unclosed ones can't multiply a text's size. */
const MOST_REOPENED = 10_000;

const NO_ATTRIBUTES: readonly HtmlAttribute[] = [];

/** What holds the parts of a table, from the innermost on. Where one is missing it is added. */
const TABLE_PARENTS: Readonly<Record<string, readonly string[]>> = {
	td: ['tr', 'tbody', 'table'],
	th: ['tr', 'tbody', 'table'],
	tr: ['tbody', 'table'],
	col: ['colgroup', 'table'],
	caption: ['table'],
	colgroup: ['table'],
	tbody: ['table'],
	tfoot: ['table'],
	thead: ['table'],
};

/**
 * Reads HTML into an empty element, as a browser would: nothing is an error. Only a tag that
 * never ends, which a browser drops with all that follows, stays as text.
 */
export function parseInto(root: HtmlElement, html: string): void {
	if (html.includes('\r')) html = html.replace(/\r\n?/g, '\n');
	if (root.tag.is & RAW_TEXT || !html.includes('<')) {
		if (html) root.addText(root.tag.is & RAW_TEXT ? html : decodeEntities(html));
	} else if (root.tag.is & PLAIN_TEXT) {
		root.addText(decodeEntities(html));
	} else {
		new TreeBuilder(root).read(html);
	}
}

class TreeBuilder {
	/** The root and the elements that are open in it, the innermost last. */
	private readonly open: HtmlElement[];
	private current: HtmlElement;
	/**
	 * Formats that ended with the block round them and go on with the next text, the outermost
	 * first. A null keeps those apart that wait outside of the table cell that is being read.
	 */
	private readonly waiting: (HtmlElement | null)[] = [];
	private reopened = 0;
	/** How many elements are open below the greatest depth. */
	private tooDeep = 0;
	private readonly cursor: Cursor = { at: 0, selfClosing: false };

	constructor(root: HtmlElement) {
		this.open = [root];
		this.current = root;
	}

	read(html: string): void {
		let at = 0;
		while (at < html.length) {
			const markup = nextMarkup(html, at);
			if (markup > at) this.addText(decodeEntities(html.slice(at, markup)));
			if (markup === html.length) return;

			const mark = html[markup + 1];
			if (mark === '/') at = this.readEndTag(html, markup);
			else if (mark === '!' || mark === '?') at = this.readComment(html, markup);
			else at = this.readStartTag(html, markup);

			if (at < 0) {
				this.addText(decodeEntities(html.slice(markup)));
				return;
			}
		}
	}

	private readStartTag(html: string, markup: number): number {
		const { cursor } = this;
		const nameEnd = endOfName(html, markup + 1);
		const name = html.slice(markup + 1, nameEnd);
		let tag = tagOf(name);
		if (isDrawing(this.current)) {
			if (tag.is & ENDS_DRAWING) this.endDrawing();
			else tag = foreignTagOf(name);
		}

		let attributes = NO_ATTRIBUTES;
		if (html[nameEnd] === '>') {
			cursor.at = nameEnd + 1;
			cursor.selfClosing = false;
		} else {
			attributes = readAttributes(html, nameEnd, cursor, decodeAttribute, (tag.is & FOREIGN) !== 0);
			if (cursor.at < 0) return -1;
		}

		const element = this.startElement(tag, attributes, cursor.selfClosing);
		let { at } = cursor;
		if (tag.is & EATS_LINE_BREAK && html[at] === '\n') at++;
		if (!(tag.is & (RAW_TEXT | PLAIN_TEXT))) return at;

		const end = endOfText(html, at, tag.name);
		const text = html.slice(at, end);
		if (text) element?.addText(tag.is & RAW_TEXT ? text : decodeEntities(text));
		return html.indexOf('>', end) + 1 || html.length;
	}

	private readEndTag(html: string, markup: number): number {
		const { name } = this.current.tag;
		const nameStart = markup + 2;
		// Nearly every end tag is that of the element being read.
		if (
			html[nameStart + name.length] === '>' &&
			html.startsWith(name, nameStart) &&
			!this.waiting.length &&
			!this.tooDeep &&
			this.open.length > 1
		) {
			this.open.pop();
			this.current = this.open[this.open.length - 1]!;
			return nameStart + name.length + 1;
		}
		if (!isLetter(html[nameStart])) return this.readComment(html, markup);
		const nameEnd = endOfName(html, nameStart);
		readAttributes(html, nameEnd, this.cursor, String, true);
		if (this.cursor.at >= 0) this.endElement(html.slice(nameStart, nameEnd));
		return this.cursor.at;
	}

	private readComment(html: string, markup: number): number {
		if (isDrawing(this.current) && html.startsWith('<![CDATA[', markup)) {
			const end = html.indexOf(']]>', markup);
			this.current.addText(html.slice(markup + 9, end < 0 ? html.length : end));
			return end < 0 ? html.length : end + 3;
		}
		const { text, end } = readComment(html, markup);
		if (!html.startsWith('</>', markup)) this.current.addComment(text);
		return end;
	}

	private addText(text: string): void {
		if (this.current.tag.is & TABLE_FRAME) {
			if (!/[^\t\n\f ]/.test(text)) {
				this.current.addText(text);
				return;
			}
			this.endColumns();
		}
		if (this.waiting.length) this.resumeFormats();
		if (this.current.tag.is & TABLE_FRAME) this.moveOut(text);
		else this.current.addText(text);
	}

	/** Adds an element where it belongs. Gives nothing when it can't stand there. */
	private startElement(
		tag: Tag,
		attributes: readonly HtmlAttribute[],
		selfClosing: boolean,
	): HtmlElement | undefined {
		const { is } = tag;
		const isOpen = !(is & (VOID | RAW_TEXT | PLAIN_TEXT)) && !(is & FOREIGN && selfClosing);
		if (this.tooDeep) {
			if (isOpen) this.tooDeep++;
			return this.current.addElement(tag, attributes);
		}
		if (is & OUTSIDE_BODY) return undefined;
		if (is & TABLE_PART) {
			if (!this.openTableParent(tag.name)) return undefined;
		} else {
			if (!(is & FITS_FRAME)) this.endColumns();
			if (is & CLOSES_PARAGRAPH) this.closeFrom(this.nearest('p', SCOPE | BUTTON));
			if (is & ENDS_OTHERS && !this.endOthers(tag)) return undefined;
			if (this.waiting.length && !(is & UNFORMATTED)) this.resumeFormats();
		}
		const element = this.insert(tag, attributes);
		if (isOpen) this.push(element);
		return element;
	}

	private insert(tag: Tag, attributes: readonly HtmlAttribute[]): HtmlElement {
		const { current } = this;
		const element = current.addElement(tag, attributes);
		if (current.tag.is & TABLE_FRAME && !(tag.is & FITS_FRAME)) this.moveOut(element);
		return element;
	}

	/** Puts what can't stand between a table's parts in front of the table. */
	private moveOut(content: HtmlElement | string): void {
		const table = this.open[this.nearest('table', 0)];
		const root = this.open[0]!;
		if (typeof content !== 'string') {
			if (table === root || !table) root.appendChild(content);
			else table.before(content);
			return;
		}
		if (table === root || !table) root.addText(content);
		else if (table.previousSibling?.nodeType === 3) table.previousSibling.nodeValue += content;
		else table.before(content);
	}

	private push(element: HtmlElement): void {
		if (this.open.length >= MAX_DEPTH) {
			this.tooDeep++;
			return;
		}
		if (element.tag.is & ISLAND && this.waiting.length) this.waiting.push(null);
		this.open.push(element);
		this.current = element;
	}

	/** The index of the nearest open element of that name, or 0 when one of the boundaries is nearer. */
	private nearest(name: string, boundary: number): number {
		for (let at = this.open.length - 1; at > 0; at--) {
			const { tag } = this.open[at]!;
			if (tag.name === name) return at;
			if (tag.is & boundary) return 0;
		}
		return 0;
	}

	/** Ends the open elements from that index on; 0 ends none. Formats among them wait to go on. */
	private closeFrom(index: number): void {
		if (!index) return;
		const { open, waiting } = this;
		for (let at = open.length - 1; at >= index; at--) {
			const element = open[at]!;
			if (element.tag.is & FORMATTING) this.wait(element);
			else if (element.tag.is & ISLAND) waiting.length = Math.max(0, waiting.lastIndexOf(null));
		}
		open.length = index;
		this.current = open[index - 1]!;
	}

	/** A format that was open round all others that wait. More than three alike look no different. */
	private wait(format: HtmlElement): void {
		const first = this.waiting.lastIndexOf(null) + 1;
		let alike = 0;
		for (let at = first; at < this.waiting.length; at++) {
			if (isAlike(this.waiting[at]!, format) && ++alike === 3) return;
		}
		this.waiting.splice(first, 0, format);
	}

	private resumeFormats(): void {
		const formats = this.waiting.splice(this.waiting.lastIndexOf(null) + 1);
		this.reopened += formats.length;
		if (this.reopened > MOST_REOPENED) return;
		for (const format of formats) this.push(this.insert(format!.tag, format!.attributes));
	}

	/** Ends what can't go on when an element of this tag begins. False when the element can't begin. */
	private endOthers(tag: Tag): boolean {
		const { name } = this.current.tag;
		switch (tag.name) {
			case 'a':
				this.endLink();
				break;
			case 'li':
				this.endItem('li', 'li');
				break;
			case 'dd':
			case 'dt':
				this.endItem('dd', 'dt');
				break;
			case 'button':
				this.closeFrom(this.nearest('button', SCOPE));
				break;
			case 'table':
				this.endTableFrame();
				break;
			case 'form':
				return !this.nearest('form', 0);
			case 'option':
				if (name === 'option') this.closeFrom(this.open.length - 1);
				break;
			case 'optgroup':
				if (name === 'option' || name === 'optgroup')
					this.closeFrom(this.nearest('optgroup', SCOPE) || this.open.length - 1);
				break;
			case 'rb':
			case 'rt':
			case 'rp':
			case 'rtc':
				if (/^r[btp]$/.test(name) && this.nearest('ruby', SCOPE)) {
					this.closeFrom(this.open.length - 1);
				}
				break;
			default:
				if (this.current.tag.is & HEADING) this.closeFrom(this.open.length - 1);
		}
		return true;
	}

	private endItem(name: string, otherName: string): void {
		for (let at = this.open.length - 1; at > 0; at--) {
			const { tag } = this.open[at]!;
			if (tag.name === name || tag.name === otherName) {
				this.closeFrom(at);
				return;
			}
			if (tag.is & SPECIAL && !/^(address|div|p)$/.test(tag.name)) return;
		}
	}

	/** Links don't stand within links. */
	private endLink(): void {
		const at = this.nearest('a', ISLAND);
		const link = this.open[at];
		this.endFormat('a');
		const left = at ? this.open.lastIndexOf(link!) : 0;
		if (left > 0) {
			this.open.splice(left, 1);
			this.current = this.open[this.open.length - 1]!;
		}
	}

	/** A table between the parts of another one ends that. */
	private endTableFrame(): void {
		for (let at = this.open.length - 1; at > 0; at--) {
			const { is } = this.open[at]!.tag;
			if (is & TABLE_FRAME) {
				this.closeFrom(this.nearest('table', 0));
				return;
			}
			if (is & (TABLE_PART | TABLE)) return;
		}
	}

	/** A group of columns holds columns alone: anything else ends it. */
	private endColumns(): void {
		if (this.current.tag.name === 'colgroup') this.closeFrom(this.open.length - 1);
	}

	/** Goes back to the nearest parent for that part of a table, and adds those between. */
	private openTableParent(name: string): boolean {
		const parents = TABLE_PARENTS[name]!;
		const { open } = this;
		let at = open.length - 1;
		let missing = parentIndex(parents, open[at]!.tag.name);
		while (missing < 0 && !(open[at]!.tag.is & TABLE) && at > 0) {
			missing = parentIndex(parents, open[--at]!.tag.name);
		}
		if (missing < 0 && open[at]!.tag.name !== 'template') return false;
		this.closeFrom(at + 1);
		while (--missing >= 0) this.push(this.insert(tagOf(parents[missing]!), NO_ATTRIBUTES));
		return true;
	}

	private endElement(name: string): void {
		if (this.tooDeep) {
			this.tooDeep--;
			return;
		}
		if (isDrawing(this.current)) {
			if (/^(p|br)$/i.test(name)) this.endDrawing();
			else if (this.endForeign(name)) return;
		}
		const tag = tagOf(name);
		if (tag.name !== 'col') this.endColumns();
		if (tag.is & FORMATTING) {
			this.endFormat(tag.name);
		} else if (tag.is & HEADING) {
			this.endHeading();
		} else if (tag.name === 'br') {
			this.startElement(tag, NO_ATTRIBUTES, false);
		} else if (tag.name === 'p') {
			// A paragraph that never began is an empty one.
			if (!this.nearest('p', SCOPE | BUTTON)) this.startElement(tag, NO_ATTRIBUTES, false);
			this.closeFrom(this.nearest('p', SCOPE | BUTTON));
		} else if (tag.is & (TABLE_PART | TABLE)) {
			this.closeFrom(this.nearest(tag.name, TABLE));
		} else if (tag.name === 'li') {
			this.closeFrom(this.nearest('li', SCOPE | LIST));
		} else {
			this.closeFrom(this.nearest(tag.name, tag.is & SPECIAL ? SCOPE : SPECIAL));
		}
	}

	private endHeading(): void {
		for (let at = this.open.length - 1; at > 0; at--) {
			const { is } = this.open[at]!.tag;
			if (is & HEADING) this.closeFrom(at);
			if (is & (HEADING | SCOPE)) return;
		}
	}

	/**
	 * Ends a format. When blocks began inside it, the format goes on round what they hold so far,
	 * and ends there.
	 */
	private endFormat(name: string): void {
		const { open, waiting } = this;
		for (let at = waiting.length - 1; at >= 0 && waiting[at]; at--) {
			if (waiting[at]!.tag.name === name) {
				waiting.splice(at, 1);
				return;
			}
		}
		for (let round = 0; round < 8; round++) {
			const at = this.nearest(name, SCOPE);
			if (!at) return;
			let block = at + 1;
			while (block < open.length && !(open[block]!.tag.is & SPECIAL)) block++;
			if (block === open.length) {
				this.closeFrom(at + 1);
				open.pop();
				this.current = open[at - 1]!;
				return;
			}
			this.splitFormat(at, block);
		}
	}

	/** Takes the block at one index out of the format at another, and puts the format into the block. */
	private splitFormat(at: number, blockAt: number): void {
		const { open } = this;
		const block = open[blockAt]!;
		const between: HtmlElement[] = [];
		let outermost = block;
		for (let index = blockAt - 1; index > at; index--) {
			const element = open[index]!;
			if (!(element.tag.is & FORMATTING) || blockAt - index > 3) continue;
			const copy = element.cloneNode();
			copy.appendChild(outermost);
			between.unshift(copy);
			outermost = copy;
		}
		const parent = open[at - 1]!;
		if (parent.tag.is & TABLE_FRAME) this.moveOut(outermost);
		else parent.appendChild(outermost);

		const format = open[at]!.cloneNode();
		while (block.firstChild) format.appendChild(block.firstChild);
		block.appendChild(format);
		open.splice(at, blockAt - at + 1, ...between, block, format);
		this.current = open[open.length - 1]!;
	}

	/** Leaves the drawing that was left open. */
	private endDrawing(): void {
		let at = this.open.length - 1;
		while (at > 0 && isDrawing(this.open[at - 1]!)) at--;
		this.closeFrom(at);
	}

	private endForeign(name: string): boolean {
		const lower = name.toLowerCase();
		for (let at = this.open.length - 1; at > 0 && this.open[at]!.tag.is & FOREIGN; at--) {
			if (this.open[at]!.tag.name.toLowerCase() === lower) {
				this.closeFrom(at);
				return true;
			}
		}
		return false;
	}
}

const isDrawing = ({ tag }: HtmlElement) => (tag.is & (FOREIGN | HOLDS_HTML)) === FOREIGN;

const parentIndex = (parents: readonly string[], name: string) =>
	parents.indexOf(name === 'thead' || name === 'tfoot' ? 'tbody' : name);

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
