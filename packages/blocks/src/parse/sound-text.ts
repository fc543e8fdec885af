/*
 * HTML is sound if a document that is parsed from it would write exactly the same HTML. On a phone, regular
 * expressions take longer than a search for one character, so they are used for start tags only.
 */

const VALUE = '[^"<>&\\r\\0\\u00a0]*(?:&(?:amp|lt|gt|nbsp|quot);[^"<>&\\r\\0\\u00a0]*)*';
/** The elements that nest as they are written: no tag of another element ever ends or moves them. */
const INLINE = new Set(
	(
		'a abbr b bdi bdo cite code del dfn em i ins kbd mark q s samp small span strong sub sup time u ' +
		'var'
	).split(' '),
);
/** Matches up to nine attributes with different names. */
const ATTRIBUTES = new RegExp(`^(?: ([a-z][a-z0-9-]*)="${VALUE}"(?![^<>]* \\1=")){1,9}$`);

const BLOCK_TAGS = new RegExp(`^<(p|h[1-6]|li|ul|ol|div)(?: [a-z][a-z0-9-]*="${VALUE}")*>$`);

/** Returns the end tag of an element that contains a text, or undefined if its start tag isn't sound. */
export function endTagOf(startTag: string): string | undefined {
	const name = BLOCK_TAGS.exec(startTag)?.[1];
	return name && `</${name}>`;
}

const isEntity = (html: string, at: number) =>
	html.startsWith('amp;', at) ||
	html.startsWith('lt;', at) ||
	html.startsWith('gt;', at) ||
	html.startsWith('nbsp;', at);

function hasOddEntity(html: string): boolean {
	for (let at = html.indexOf('&') + 1; at > 0; at = html.indexOf('&', at) + 1) {
		if (!isEntity(html, at)) return true;
	}
	return false;
}

/**
 * Whether the HTML is a text with line breaks and inline formats, none of which contains another of the same
 * name.
 */
export function isSoundText(html: string): boolean {
	if (html.includes('\r') || html.includes('\0') || html.includes('\u00a0')) return false;
	if (hasOddEntity(html)) return false;
	const open: string[] = [];
	let at = 0;
	for (;;) {
		const start = html.indexOf('<', at);
		const end = html.indexOf('>', at);
		if (start < 0) return end < 0 && open.length === 0;
		if (end < start) return false;
		const tag = html.slice(start + 1, end);
		at = end + 1;
		if (tag === 'br') continue;
		if (tag.startsWith('/')) {
			if (open.pop() !== tag.slice(1)) return false;
			continue;
		}
		const blank = tag.indexOf(' ');
		const name = blank < 0 ? tag : tag.slice(0, blank);
		if (!INLINE.has(name) || open.includes(name)) return false;
		if (blank >= 0 && !ATTRIBUTES.test(tag.slice(blank))) return false;
		open.push(name);
	}
}
