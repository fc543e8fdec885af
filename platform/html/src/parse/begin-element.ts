import {
	BUTTON,
	CLOSES_PARAGRAPH,
	FITS_FRAME,
	FOREIGN,
	FORM,
	HEADING,
	ISLAND,
	OUTSIDE_BODY,
	PLAIN_TEXT,
	RAW_TEXT,
	SCOPE,
	SPECIAL,
	TABLE,
	TABLE_COLUMNS,
	TABLE_FRAME,
	TABLE_PART,
	TABLE_ROW,
	TABLE_SECTION,
	tagOf,
	UNFORMATTED,
	VOID,
	type Tag,
} from '../tags';
import type { HtmlElement } from '../tree/tree';
import { NO_ATTRIBUTES, type HtmlAttribute } from './attributes';
import type { OpenElements } from './open-elements';

/**
 * Adds an element in the right place, after ending the elements that can't continue around or before it.
 * Returns undefined if the element isn't allowed at this point.
 */
export function beginElement(
	open: OpenElements,
	tag: Tag,
	attributes: readonly HtmlAttribute[],
	isClosed = false,
): HtmlElement | undefined {
	const { is } = tag;
	const { current } = open;
	if (tag.fits & current.tag.holds && !open.waiting.length && !open.tooDeep) {
		const element = current.addElement(tag, attributes);
		if (!(is & VOID)) open.begin(element);
		return element;
	}

	if (!open.tooDeep && !makeRoom(open, tag)) return undefined;
	const isWhole =
		is & (VOID | RAW_TEXT | PLAIN_TEXT) ||
		(isClosed && is & FOREIGN) ||
		(is & FORM && isInFrame(open));
	const element = open.insert(tag, attributes);
	if (!isWhole) open.begin(element);
	return element;
}

/**
 * Ends the elements that can't continue when an element with this tag begins. Returns false if the element
 * can't begin.
 */
function makeRoom(open: OpenElements, { name, is }: Tag): boolean {
	if (is & OUTSIDE_BODY) return false;
	if (is & TABLE_PART) return enterTable(open, name);
	if (open.current.tag.is & TABLE_COLUMNS && !(is & FITS_FRAME)) open.endCurrent();
	if (!(is & FOREIGN) && !endOthers(open, name)) return false;
	if (is & CLOSES_PARAGRAPH) {
		open.end(open.nearest('p', HOLDS_NO_PARAGRAPH));
		if (is & HEADING && open.current.tag.is & HEADING) open.endCurrent();
	}
	if (!(is & UNFORMATTED)) open.resumeFormats();
	return true;
}

/**
 * Ends the elements that can't continue around or beside an element with this name. Returns false if the
 * element can't begin.
 */
function endOthers(open: OpenElements, name: string): boolean {
	if (name === 'form') {
		const { hasForm } = open;
		open.hasForm = true;
		return !hasForm;
	}
	if (name === 'select') {
		const outer = open.nearest('select', SCOPE);
		open.end(outer);
		return !outer;
	}
	ENDED_BY.get(name)?.(open);
	return true;
}

/**
 * The search for an open paragraph stops at these elements. Most of them would have ended the paragraph when
 * they began.
 */
const HOLDS_NO_PARAGRAPH = SCOPE | BUTTON | CLOSES_PARAGRAPH;

/** For the name of an element, the function that ends other elements when this element begins. */
const ENDED_BY: ReadonlyMap<string, (open: OpenElements) => void> = new Map([
	['a', endLink],
	['nobr', endNoBreak],
	['li', (open) => endItem(open, 'li', 'li')],
	['dd', (open) => endItem(open, 'dd', 'dt')],
	['dt', (open) => endItem(open, 'dd', 'dt')],
	['button', (open) => open.end(open.nearest('button', SCOPE))],
	['input', (open) => open.end(open.nearest('select', SCOPE))],
	['hr', (open) => endWithin(open, 'select')],
	['optgroup', (open) => endWithin(open, 'select') || endOption(open)],
	['option', (open) => endWithin(open, 'select', 'optgroup') || endOption(open)],
	['rb', (open) => endWithin(open, 'ruby')],
	['rtc', (open) => endWithin(open, 'ruby')],
	['rp', (open) => endWithin(open, 'ruby', 'rtc')],
	['rt', (open) => endWithin(open, 'ruby', 'rtc')],
	['table', (open) => isInFrame(open) && open.end(open.nearest('table'))],
] satisfies [string, (open: OpenElements) => void][]);

/** Ends an open link, because a link can't contain another one. */
function endLink(open: OpenElements): void {
	const at = open.nearest('a', ISLAND);
	if (!at && !open.waiting.length) return;
	const link = open.elements[at]!;
	open.endFormat('a');
	// `leave` also closes a link outside of a table or a `select`, which `endFormat` doesn't reach.
	open.leave(link);
}

function endNoBreak(open: OpenElements): void {
	open.resumeFormats();
	if (open.nearest('nobr', SCOPE)) open.endFormat('nobr');
}

function endItem(open: OpenElements, name: string, otherName: string): void {
	for (let at = open.depth; at > 0; at--) {
		const { tag } = open.elements[at]!;
		if (tag.name === name || tag.name === otherName) {
			open.end(at);
			return;
		}
		if (tag.is & SPECIAL && !/^(address|div|p)$/.test(tag.name)) return;
	}
}

/**
 * Ends the innermost elements that need no end tag, if an element named `holder` is open. Returns false if
 * none is.
 */
function endWithin(open: OpenElements, holder: string, except?: string): boolean {
	if (!open.nearest(holder, SCOPE)) return false;
	open.endThoseWithoutEnd(except);
	return true;
}

function endOption(open: OpenElements): void {
	if (open.current.tag.name === 'option') open.endCurrent();
}

/** Whether the parser is between the parts of a table, where only further parts belong. */
function isInFrame(open: OpenElements): boolean {
	for (let at = open.depth; at > 0; at--) {
		const { is } = open.elements[at]!.tag;
		if (is & (TABLE_PART | TABLE)) return (is & TABLE_FRAME) !== 0;
	}
	return false;
}

/** For each part of a table, the name of its usual parent, and the trait that all its possible parents have. */
const TABLE_PARENTS: Readonly<Record<string, { name: string; trait: number }>> = {
	td: { name: 'tr', trait: TABLE_ROW },
	th: { name: 'tr', trait: TABLE_ROW },
	tr: { name: 'tbody', trait: TABLE_SECTION },
	col: { name: 'colgroup', trait: TABLE_COLUMNS },
	caption: { name: 'table', trait: TABLE },
	colgroup: { name: 'table', trait: TABLE },
	tbody: { name: 'table', trait: TABLE },
	tfoot: { name: 'table', trait: TABLE },
	thead: { name: 'table', trait: TABLE },
};

/**
 * Returns to the nearest possible parent for a part of a table, and adds missing parents. Returns false
 * outside of any table.
 */
function enterTable(open: OpenElements, part: string): boolean {
	const { name, trait } = TABLE_PARENTS[part]!;
	let at = open.depth;
	while (at > 0 && !(open.elements[at]!.tag.is & (trait | TABLE))) at--;
	const { tag } = open.elements[at]!;
	if (tag.is & trait || tag.name === 'template') {
		open.end(at + 1);
		return true;
	}
	if (trait === TABLE || !enterTable(open, name)) return false;
	open.begin(open.insert(tagOf(name), NO_ATTRIBUTES));
	return true;
}
