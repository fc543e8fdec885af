import {
	EATS_LINE_BREAK,
	ENDS_DRAWING,
	FOREIGN,
	foreignTagOf,
	PLAIN_TEXT,
	RAW_TEXT,
	TABLE_COLUMNS,
	TABLE_FRAME,
	tagOf,
} from '../tags';
import type { HtmlElement } from '../tree/tree';
import { readAttributes, type Cursor } from './attributes';
import { beginElement } from './begin-element';
import { decodeAttribute, decodeEntities } from './character-references';
import { endDrawing, endElement, isDrawing } from './end-element';
import { OpenElements } from './open-elements';
import { endOfName, endOfText, isLetter, readComment } from './scan';

/**
 * Reads HTML into an empty element as a browser would: nothing is an error. There is one exception: a tag
 * without an end stays as text, while a browser drops the tag and all text after it.
 */
export function parseInto(root: HtmlElement, html: string): void {
	if (!html) return;
	if (html.includes('\r')) html = html.replace(/\r\n?/g, '\n');
	const { is } = root.tag;
	if (is & RAW_TEXT) root.addText(html);
	else if (is & PLAIN_TEXT || !html.includes('<')) root.addText(decodeEntities(html));
	else readNodes(new OpenElements(root), html);
}

// The functions below run for every tag when a post is opened. On a phone each call counts, so they look at
// everything only once.

function readNodes(open: OpenElements, html: string): void {
	const cursor: Cursor = { at: 0, selfClosing: false };
	let textStart = 0;
	let markup = html.indexOf('<');
	while (markup >= 0) {
		const mark = html[markup + 1];
		const isTag = mark === '/' || isLetter(mark);
		if (!isTag && mark !== '!' && mark !== '?') {
			markup = html.indexOf('<', markup + 1);
			continue;
		}
		if (markup > textStart) addText(open, decodeEntities(html.slice(textStart, markup)));

		if (mark === '/') textStart = readEndTag(open, html, markup, cursor);
		else if (isTag) textStart = readStartTag(open, html, markup, cursor);
		else textStart = readNote(open, html, markup);
		if (textStart < 0) {
			textStart = markup;
			break;
		}
		markup = html.indexOf('<', textStart);
	}
	if (textStart < html.length) addText(open, decodeEntities(html.slice(textStart)));
}

// Each of these functions reads the markup that begins at `markup`. It returns the index after that markup,
// or -1 if the markup has no end.

function readStartTag(open: OpenElements, html: string, markup: number, cursor: Cursor): number {
	const nameEnd = endOfName(html, markup + 1);
	const name = html.slice(markup + 1, nameEnd);
	let tag = tagOf(name);
	if (open.current.tag.is & FOREIGN && isDrawing(open.current)) {
		if (tag.is & ENDS_DRAWING) endDrawing(open);
		else tag = foreignTagOf(name);
	}

	const keepCase = (tag.is & FOREIGN) !== 0;
	const attributes = readAttributes(html, nameEnd, cursor, decodeAttribute, keepCase);
	if (cursor.at < 0) return -1;

	const element = beginElement(open, tag, attributes, cursor.selfClosing);
	let { at } = cursor;
	if (tag.is & EATS_LINE_BREAK && html[at] === '\n') at++;
	if (!(tag.is & (RAW_TEXT | PLAIN_TEXT))) return at;

	const end = endOfText(html, at, tag.name);
	const text = html.slice(at, end);
	if (text && element) element.addText(tag.is & RAW_TEXT ? text : decodeEntities(text));
	return html.indexOf('>', end) + 1 || html.length;
}

function readEndTag(open: OpenElements, html: string, markup: number, cursor: Cursor): number {
	const { name } = open.current.tag;
	const nameStart = markup + 2;
	const end = nameStart + name.length;
	// Nearly every end tag ends the innermost element, so this case is handled first, without reading the
	// rest of the tag.
	if (html[end] === '>' && html.startsWith(name, nameStart) && open.endSimply()) return end + 1;

	if (!isLetter(html[nameStart])) return readNote(open, html, markup);
	const nameEnd = endOfName(html, nameStart);
	readAttributes(html, nameEnd, cursor, String, true);
	if (cursor.at >= 0) endElement(open, html.slice(nameStart, nameEnd));
	return cursor.at;
}

/** Reads a comment, or other markup that isn't a tag. */
function readNote({ current }: OpenElements, html: string, markup: number): number {
	if (current.tag.is & FOREIGN && html.startsWith('<![CDATA[', markup)) {
		const end = html.indexOf(']]>', markup);
		const text = html.slice(markup + 9, end < 0 ? html.length : end);
		if (text) current.addText(text);
		return end < 0 ? html.length : end + 3;
	}
	const { text, end } = readComment(html, markup);
	if (!html.startsWith('</>', markup)) current.addComment(text);
	return end;
}

function addText(open: OpenElements, text: string): void {
	const { current } = open;
	const { is } = current.tag;
	if (!(is & TABLE_FRAME) && !open.waiting.length) {
		current.addText(text);
		return;
	}
	if (is & TABLE_FRAME) {
		const blank = /^[\t\n\f ]*/.exec(text)![0];
		// White space can stand between the parts of a table.
		if (blank === text || is & TABLE_COLUMNS) {
			if (blank) open.current.addText(blank);
			if (blank === text) return;
			text = text.slice(blank.length);
			open.endCurrent();
		}
	}
	open.insertText(text);
}
