/**
 * The trait of elements without content and end tag. This and the following constants are the traits that the
 * parser and the writer need to know, as bits of `Tag.is`.
 */
export const VOID = 1 << 0;
/** The element contains only text, without markup and character references. */
export const RAW_TEXT = 1 << 1;
/** The element contains only text, in which character references are replaced. */
export const PLAIN_TEXT = 1 << 2;
/** The start tag ends an open paragraph. */
export const CLOSES_PARAGRAPH = 1 << 3;
/**
 * The element is part of the document's structure: within it, an end tag of an inline element can't end an
 * element outside.
 */
export const SPECIAL = 1 << 4;
/** The element is a format that continues after the block around it, if that block ends first. */
export const FORMATTING = 1 << 5;
/** Formats that wait to continue don't begin again before this element. */
export const UNFORMATTED = 1 << 6;
export const HEADING = 1 << 7;
/** End tags within the element can't end elements outside. */
export const SCOPE = 1 << 8;
/** Formats from outside don't apply in the element, and formats in it end with it. */
export const ISLAND = 1 << 9;
/** The element can't be in a document's body. */
export const OUTSIDE_BODY = 1 << 10;
/** The element is a part of a table: a caption, column, section, row or cell. */
export const TABLE_PART = 1 << 11;
/** The element can contain only parts of a table. Other content goes in front of the table. */
export const TABLE_FRAME = 1 << 12;
/** The element can stand between the parts of a table. */
export const FITS_FRAME = 1 << 13;
/** The element is part of a drawing or formula: its name keeps its case, and a closing slash ends it. */
export const FOREIGN = 1 << 14;
/** The element is part of a drawing or formula, but contains ordinary HTML. */
export const HOLDS_HTML = 1 << 15;
/** The start tag ends a drawing or formula that was left open. */
export const ENDS_DRAWING = 1 << 16;
/** A line break right after the start tag isn't part of the content. */
export const EATS_LINE_BREAK = 1 << 17;
/** An end tag `</li>` in the list doesn't end the item that contains the list. */
export const LIST = 1 << 18;
/** A paragraph in the button doesn't end the paragraph that contains the button. */
export const BUTTON = 1 << 19;
/** The search for the parent of a table's part stops at this element. */
export const TABLE = 1 << 20;
export const TABLE_SECTION = 1 << 21;
export const TABLE_ROW = 1 << 22;
export const TABLE_COLUMNS = 1 << 23;
/** The element needs no end tag if its parent ends or continues with another element. */
export const ENDS_ITSELF = 1 << 24;
export const FORM = 1 << 25;

/** The properties that all elements with the same tag share. */
export interface Tag {
	/** The name as written in markup: in lower case, except in drawings. */
	readonly name: string;
	readonly nodeName: string;
	readonly is: number;
	/** The rows of `NESTING` in which the tag is a parent, as bits. */
	readonly holds: number;
	/** The rows of `NESTING` in which the tag is a child, as bits. */
	readonly fits: number;
}

const BLOCKS =
	'address article aside blockquote center details dialog dir div dl fieldset figcaption figure footer form header ' +
	'hgroup hr listing main menu nav ol p plaintext pre search section summary table ul h1 h2 h3 h4 h5 h6 li dd dt';
const TABLE_PARTS = 'caption col colgroup tbody td tfoot th thead tr';

const TRAITS: readonly [number, string][] = [
	[
		VOID,
		'area base basefont bgsound br col embed frame hr img input keygen link meta param source track wbr',
	],
	[RAW_TEXT, 'iframe noembed noframes script style xmp'],
	[PLAIN_TEXT, 'textarea title'],
	[CLOSES_PARAGRAPH | SPECIAL | UNFORMATTED, BLOCKS],
	[CLOSES_PARAGRAPH | SPECIAL, 'xmp'],
	[SPECIAL, 'applet area br button embed img input keygen marquee noscript object select wbr'],
	[
		SPECIAL | UNFORMATTED,
		'base basefont bgsound iframe link meta noembed noframes param script source style template textarea title track ' +
			TABLE_PARTS,
	],
	[UNFORMATTED, 'rb rp rt rtc'],
	[FORMATTING, 'a b big code em font i nobr s small strike strong tt u'],
	[HEADING, 'h1 h2 h3 h4 h5 h6'],
	[SCOPE, 'applet caption marquee object select table td template th'],
	[ISLAND, 'applet caption marquee object td template th'],
	[OUTSIDE_BODY, 'body frame frameset head html'],
	[TABLE_PART, TABLE_PARTS],
	[TABLE_FRAME, 'colgroup table tbody tfoot thead tr'],
	[FITS_FRAME, `form script style template ${TABLE_PARTS}`],
	[EATS_LINE_BREAK, 'listing pre textarea'],
	[LIST, 'ol ul'],
	[BUTTON, 'button'],
	[TABLE, 'table template'],
	[TABLE_SECTION, 'tbody tfoot thead'],
	[TABLE_ROW, 'tr'],
	[TABLE_COLUMNS, 'colgroup'],
	[FORM, 'form'],
	[ENDS_ITSELF, 'dd dt li optgroup option p rb rp rt rtc'],
	[
		ENDS_DRAWING,
		'b big blockquote body br center code dd div dl dt em embed h1 h2 h3 h4 h5 h6 head hr i img li listing menu ' +
			'meta nobr ol p pre ruby s small span strong strike sub sup table tt u ul var',
	],
];

/**
 * The most frequent pairs of parents and children in posts. If a pair is listed, the child can begin right
 * away. Otherwise the full rules decide.
 */
const NESTING: readonly [parents: string, children: string][] = [
	[
		'body blockquote details div figure figcaption li section td th',
		'blockquote details div figure figcaption h1 h2 h3 h4 h5 h6 ol p pre section ul',
	],
	[
		'body a b blockquote cite code del div em figcaption figure h1 h2 h3 h4 h5 h6 i ins kbd li mark p pre s small ' +
			'span strong sub summary sup td th u',
		'b br cite code del em i img ins kbd mark s small span strong sub sup u',
	],
	['ol ul', 'li'],
	['table', 'tbody tfoot thead'],
	['tbody tfoot thead', 'tr'],
	['tr', 'td th'],
];

type Bits = 'is' | 'holds' | 'fits';

const newTag = (name: string, nodeName: string, is = 0): Tag & Record<Bits, number> => ({
	name,
	nodeName,
	is,
	holds: 0,
	fits: 0,
});

const tags = new Map([
	['svg', newTag('svg', 'svg', FOREIGN)],
	['math', newTag('math', 'math', FOREIGN)],
]);

function setBits(names: string, key: Bits, bits: number): void {
	for (const name of names.split(' ')) {
		let tag = tags.get(name);
		if (!tag) tags.set(name, (tag = newTag(name, name.toUpperCase())));
		tag[key] |= bits;
	}
}

for (const [trait, names] of TRAITS) setBits(names, 'is', trait);
NESTING.forEach(([parents, children], row) => {
	setBits(parents, 'holds', 1 << row);
	setBits(children, 'fits', 1 << row);
});

const foreignTags: typeof tags = new Map();
const HOLDS_HTML_NAMES = /^(foreignobject|desc|title|m[ions]|mtext)$/i;

/**
 * The greatest number of tags that are remembered. Posts can contain any number of made-up names, which must
 * not fill the memory.
 */
const MOST_REMEMBERED = 1000;

function remember(known: typeof tags, name: string, nodeName: string, is = 0): Tag {
	const tag = newTag(name, nodeName, is);
	if (known.size < MOST_REMEMBERED) known.set(name, tag);
	return tag;
}

/** Returns the tag with this name, which may be written in any case. */
export function tagOf(name: string): Tag {
	const known = tags.get(name);
	if (known) return known;
	const lower = name.toLowerCase();
	return tags.get(lower) ?? remember(tags, lower, lower.toUpperCase());
}

/** Returns the tag with this name within a drawing or formula. */
export function foreignTagOf(name: string): Tag {
	const known = foreignTags.get(name);
	if (known) return known;
	const is =
		FOREIGN | UNFORMATTED | (HOLDS_HTML_NAMES.test(name) ? HOLDS_HTML | SCOPE | SPECIAL : 0);
	return remember(foreignTags, name, name, is);
}
