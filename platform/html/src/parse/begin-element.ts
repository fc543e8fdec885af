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
 * Adds an element where it belongs, and ends before it what can't go on. Gives nothing when the
 * element has no place there.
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

/** Ends what can't go on when that element begins. False when it can't begin. */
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

/** Ends what can't go on round or beside an element of that name. False when it can't begin. */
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

/** Where the search for an open paragraph stops: most of these would have ended it. */
const HOLDS_NO_PARAGRAPH = SCOPE | BUTTON | CLOSES_PARAGRAPH;

/** How an element of that name ends others when it begins. */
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

/** Links don't stand within links. */
function endLink(open: OpenElements): void {
	const at = open.nearest('a', ISLAND);
	if (!at && !open.waiting.length) return;
	const link = open.elements[at]!;
	open.endFormat('a');
	// It may be out of an end tag's reach.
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

/** Inside of the holder, ends what needs no end tag. False outside. */
function endWithin(open: OpenElements, holder: string, except?: string): boolean {
	if (!open.nearest(holder, SCOPE)) return false;
	open.endThoseWithoutEnd(except);
	return true;
}

function endOption(open: OpenElements): void {
	if (open.current.tag.name === 'option') open.endCurrent();
}

/** Whether the reader is between the parts of a table, where only these belong. */
function isInFrame(open: OpenElements): boolean {
	for (let at = open.depth; at > 0; at--) {
		const { is } = open.elements[at]!.tag;
		if (is & (TABLE_PART | TABLE)) return (is & TABLE_FRAME) !== 0;
	}
	return false;
}

/** What holds a part of a table, and the trait of all that may. */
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
 * Goes back to the nearest parent for that part of a table, and adds those that are missing. False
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
