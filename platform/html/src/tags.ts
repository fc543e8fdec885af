/** What the reader and the writer must know about a tag, as bits. */
export const VOID = 1 << 0;
/** Holds text alone: no markup, no character references. */
export const RAW_TEXT = 1 << 1;
/** Holds text alone, with character references. */
export const PLAIN_TEXT = 1 << 2;
/** An open paragraph ends before it. */
export const CLOSES_PARAGRAPH = 1 << 3;
/** Structure: end tags of inline elements don't reach across it. */
export const SPECIAL = 1 << 4;
/** Goes on behind the block that held it, when that block ends first. */
export const FORMATTING = 1 << 5;
/** Formats that wait to go on don't begin again for it. */
export const UNFORMATTED = 1 << 6;
export const HEADING = 1 << 7;
/** End tags don't reach out of it. */
export const SCOPE = 1 << 8;
/** Formats don't reach into it or out of it. */
export const ISLAND = 1 << 9;
/** Has no place within a document's body. */
export const OUTSIDE_BODY = 1 << 10;
/** The parts of a table: sections and captions, rows, cells. */
export const TABLE_PART = 1 << 11;
/** Holds parts of a table only; other content moves in front of the table. */
export const TABLE_FRAME = 1 << 12;
/** May stand within a table's frame. */
export const FITS_FRAME = 1 << 13;
/** Part of a drawing or formula: names keep their case, a closing slash counts. */
export const FOREIGN = 1 << 14;
/** Part of a drawing that holds ordinary HTML. */
export const HOLDS_HTML = 1 << 15;
/** Ends a drawing that was left open. */
export const ENDS_DRAWING = 1 << 16;
/** A line break right behind its start tag is no content. */
export const EATS_LINE_BREAK = 1 << 17;
/** A new item doesn't end the one that holds the list. */
export const LIST = 1 << 18;
/** A paragraph in it doesn't end the one that holds it. */
export const BUTTON = 1 << 19;
/** Where the search for a table's parts stops. */
export const TABLE = 1 << 20;
export const TABLE_SECTION = 1 << 21;
export const TABLE_ROW = 1 << 22;
export const TABLE_COLUMNS = 1 << 23;
/** Needs no end tag where its parent goes on with something else. */
export const ENDS_ITSELF = 1 << 24;
export const FORM = 1 << 25;

/** One record for all elements of a tag. */
export interface Tag {
	/** As written in markup: lower case, except in drawings. */
	readonly name: string;
	readonly nodeName: string;
	readonly is: number;
	/** The rows of `NESTING` in which it holds others, as bits. */
	readonly holds: number;
	/** The rows of `NESTING` in which it is held. */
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
 * What most posts are made of: the parents, and what begins in them without a look at anything
 * else. Where the two aren't listed together the full rules decide.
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

/** Names come from outside: what odd posts make up must not stay for ever. */
const MOST_REMEMBERED = 1000;

function remember(known: typeof tags, name: string, nodeName: string, is = 0): Tag {
	const tag = newTag(name, nodeName, is);
	if (known.size < MOST_REMEMBERED) known.set(name, tag);
	return tag;
}

/** The tag of that name, which may be written in any case. */
export function tagOf(name: string): Tag {
	const known = tags.get(name);
	if (known) return known;
	const lower = name.toLowerCase();
	return tags.get(lower) ?? remember(tags, lower, lower.toUpperCase());
}

/** The tag of that name within a drawing or formula. */
export function foreignTagOf(name: string): Tag {
	const known = foreignTags.get(name);
	if (known) return known;
	const is =
		FOREIGN | UNFORMATTED | (HOLDS_HTML_NAMES.test(name) ? HOLDS_HTML | SCOPE | SPECIAL : 0);
	return remember(foreignTags, name, name, is);
}
