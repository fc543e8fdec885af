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
} from '../tags';
import type { HtmlElement } from '../tree/tree';
import { readAttributes, type Cursor, type HtmlAttribute } from './attributes';
import { decodeAttribute, decodeEntities } from './character-references';
import { OpenElements } from './open-elements';
import { endOfName, endOfText, isLetter, nextMarkup, readComment } from './scan';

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

/** Where the search for an open paragraph stops. */
const PARAGRAPH_SCOPE = SCOPE | BUTTON;

/**
 * Reads HTML into an empty element, as a browser would: nothing is an error. Only a tag that
 * never ends, which a browser drops with all that follows, stays as text.
 */
export function parseInto(root: HtmlElement, html: string): void {
	if (!html) return;
	if (html.includes('\r')) html = html.replace(/\r\n?/g, '\n');
	const { is } = root.tag;
	if (is & RAW_TEXT) root.addText(html);
	else if (is & PLAIN_TEXT || !html.includes('<')) root.addText(decodeEntities(html));
	else new TreeReader(root).read(html);
}

class TreeReader {
	private readonly open: OpenElements;
	private readonly cursor: Cursor = { at: 0, selfClosing: false };

	constructor(root: HtmlElement) {
		this.open = new OpenElements(root);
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

	// Each of these reads what begins at `markup` and gives the index behind it, or -1 when it never ends.

	private readStartTag(html: string, markup: number): number {
		const { cursor } = this;
		const nameEnd = endOfName(html, markup + 1);
		const name = html.slice(markup + 1, nameEnd);
		let tag = tagOf(name);
		if (isDrawing(this.open.current)) {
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

		const element = this.beginElement(tag, attributes, cursor.selfClosing);
		let { at } = cursor;
		if (tag.is & EATS_LINE_BREAK && html[at] === '\n') at++;
		if (!(tag.is & (RAW_TEXT | PLAIN_TEXT))) return at;

		const end = endOfText(html, at, tag.name);
		const text = html.slice(at, end);
		if (text) element?.addText(tag.is & RAW_TEXT ? text : decodeEntities(text));
		return html.indexOf('>', end) + 1 || html.length;
	}

	private readEndTag(html: string, markup: number): number {
		const { name } = this.open.current.tag;
		const nameStart = markup + 2;
		const end = nameStart + name.length;
		// Nearly every end tag is that of the element being read.
		if (html[end] === '>' && html.startsWith(name, nameStart) && this.open.endSimply())
			return end + 1;

		if (!isLetter(html[nameStart])) return this.readComment(html, markup);
		const nameEnd = endOfName(html, nameStart);
		readAttributes(html, nameEnd, this.cursor, String, true);
		if (this.cursor.at >= 0) this.endElement(html.slice(nameStart, nameEnd));
		return this.cursor.at;
	}

	private readComment(html: string, markup: number): number {
		const { current } = this.open;
		if (isDrawing(current) && html.startsWith('<![CDATA[', markup)) {
			const end = html.indexOf(']]>', markup);
			current.addText(html.slice(markup + 9, end < 0 ? html.length : end));
			return end < 0 ? html.length : end + 3;
		}
		const { text, end } = readComment(html, markup);
		if (!html.startsWith('</>', markup)) current.addComment(text);
		return end;
	}

	private addText(text: string): void {
		const { open } = this;
		if (open.current.tag.is & TABLE_FRAME) {
			if (!/[^\t\n\f ]/.test(text)) {
				open.current.addText(text);
				return;
			}
			this.endColumns();
		}
		open.insertText(text);
	}

	/** Adds an element where it belongs. Gives nothing when it has no place there. */
	private beginElement(
		tag: Tag,
		attributes: readonly HtmlAttribute[],
		selfClosing = false,
	): HtmlElement | undefined {
		const { open } = this;
		const { is } = tag;
		if (!open.tooDeep) {
			if (is & OUTSIDE_BODY) return undefined;
			if (is & TABLE_PART) {
				if (!this.beginTableParent(tag.name)) return undefined;
			} else {
				if (!(is & FITS_FRAME)) this.endColumns();
				if (is & CLOSES_PARAGRAPH) open.end(open.nearest('p', PARAGRAPH_SCOPE));
				if (is & ENDS_OTHERS) {
					if (tag.name === 'form' && open.nearest('form')) return undefined;
					this.endOthers(tag.name);
				}
				if (!(is & UNFORMATTED)) open.resumeFormats();
			}
		}
		const element = open.insert(tag, attributes);
		const isWhole = is & (VOID | RAW_TEXT | PLAIN_TEXT) || (is & FOREIGN && selfClosing);
		if (!isWhole) open.begin(element);
		return element;
	}

	/** Ends what can't go on when an element of this name begins. */
	private endOthers(name: string): void {
		const { open } = this;
		const { tag } = open.current;
		switch (name) {
			case 'a':
				open.endLink();
				break;
			case 'li':
				this.endItem('li', 'li');
				break;
			case 'dd':
			case 'dt':
				this.endItem('dd', 'dt');
				break;
			case 'button':
				open.end(open.nearest('button', SCOPE));
				break;
			case 'table':
				this.endTableFrame();
				break;
			case 'option':
				if (tag.name === 'option') open.endCurrent();
				break;
			case 'optgroup':
				if (tag.name === 'option') open.endCurrent();
				if (open.current.tag.name === 'optgroup') open.endCurrent();
				break;
			case 'rb':
			case 'rt':
			case 'rp':
			case 'rtc':
				if (/^r[btp]$/.test(tag.name) && open.nearest('ruby', SCOPE)) open.endCurrent();
				break;
			default:
				if (tag.is & HEADING) open.endCurrent();
		}
	}

	private endItem(name: string, otherName: string): void {
		const { elements } = this.open;
		for (let at = elements.length - 1; at > 0; at--) {
			const { tag } = elements[at]!;
			if (tag.name === name || tag.name === otherName) {
				this.open.end(at);
				return;
			}
			if (tag.is & SPECIAL && !/^(address|div|p)$/.test(tag.name)) return;
		}
	}

	/** A table between the parts of another one ends that. */
	private endTableFrame(): void {
		const { elements } = this.open;
		for (let at = elements.length - 1; at > 0; at--) {
			const { is } = elements[at]!.tag;
			if (is & TABLE_FRAME) {
				this.open.end(this.open.nearest('table'));
				return;
			}
			if (is & (TABLE_PART | TABLE)) return;
		}
	}

	/** A group of columns holds columns alone: anything else ends it. */
	private endColumns(): void {
		if (this.open.current.tag.name === 'colgroup') this.open.endCurrent();
	}

	/** Goes back to the nearest parent for that part of a table, and adds those between. */
	private beginTableParent(name: string): boolean {
		const { open } = this;
		const parents = TABLE_PARENTS[name]!;
		let at = open.elements.length;
		let missing = -1;
		let tag: Tag;
		do {
			({ tag } = open.elements[--at]!);
			missing = parents.indexOf(tag.name === 'thead' || tag.name === 'tfoot' ? 'tbody' : tag.name);
		} while (missing < 0 && at > 0 && !(tag.is & TABLE));
		if (missing < 0 && tag.name !== 'template') return false;

		open.end(at + 1);
		while (--missing >= 0) open.begin(open.insert(tagOf(parents[missing]!), NO_ATTRIBUTES));
		return true;
	}

	private endElement(name: string): void {
		const { open } = this;
		if (open.tooDeep) {
			open.tooDeep--;
			return;
		}
		if (isDrawing(open.current)) {
			if (/^(p|br)$/i.test(name)) this.endDrawing();
			else if (this.endForeign(name)) return;
		}
		const tag = tagOf(name);
		const { is } = tag;
		if (tag.name !== 'col') this.endColumns();

		if (is & FORMATTING) open.endFormat(tag.name);
		else if (is & HEADING) this.endHeading();
		else if (is & (TABLE_PART | TABLE)) open.end(open.nearest(tag.name, TABLE));
		else if (tag.name === 'li') open.end(open.nearest('li', SCOPE | LIST));
		else if (tag.name === 'br') this.beginElement(tag, NO_ATTRIBUTES);
		else if (tag.name === 'p') {
			// A paragraph that never began is an empty one.
			if (!open.nearest('p', PARAGRAPH_SCOPE)) this.beginElement(tag, NO_ATTRIBUTES);
			open.end(open.nearest('p', PARAGRAPH_SCOPE));
		} else open.end(open.nearest(tag.name, is & SPECIAL ? SCOPE : SPECIAL));
	}

	/** The end tag of any heading ends the nearest one. */
	private endHeading(): void {
		const { elements } = this.open;
		let at = elements.length - 1;
		while (at > 0 && !(elements[at]!.tag.is & (HEADING | SCOPE))) at--;
		if (elements[at]!.tag.is & HEADING) this.open.end(at);
	}

	/** Leaves a drawing that was left open. */
	private endDrawing(): void {
		const { elements } = this.open;
		let at = elements.length - 1;
		while (at > 0 && isDrawing(elements[at - 1]!)) at--;
		this.open.end(at);
	}

	private endForeign(name: string): boolean {
		const { elements } = this.open;
		const lower = name.toLowerCase();
		let at = elements.length - 1;
		while (
			at > 0 &&
			elements[at]!.tag.is & FOREIGN &&
			elements[at]!.tag.name.toLowerCase() !== lower
		)
			at--;
		if (!(elements[at]!.tag.is & FOREIGN)) return false;
		this.open.end(at);
		return true;
	}
}

const isDrawing = ({ tag }: HtmlElement) => (tag.is & (FOREIGN | HOLDS_HTML)) === FOREIGN;
