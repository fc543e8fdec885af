import { decodeHTML, decodeHTMLAttribute } from 'entities/decode';

/**
 * The references that are frequent in posts. With them, few texts need the search through all two thousand
 * names.
 */
const FREQUENT = new Map([
	['&amp;', '&'],
	['&lt;', '<'],
	['&gt;', '>'],
	['&quot;', '"'],
	['&nbsp;', '\u00a0'],
	['&#039;', "'"],
	['&#39;', "'"],
	['&#8211;', '\u2013'],
	['&#8212;', '\u2014'],
	['&#8216;', '\u2018'],
	['&#8217;', '\u2019'],
	['&#8220;', '\u201c'],
	['&#8221;', '\u201d'],
	['&#8230;', '\u2026'],
	['&hellip;', '\u2026'],
]);
const LONGEST = '&hellip;'.length;

/** Returns the text with its frequent references replaced, or undefined if it contains other references. */
function decodeFrequent(text: string, first: number): string | undefined {
	let decoded = '';
	let end = 0;
	for (let at = first; at >= 0; at = text.indexOf('&', end)) {
		decoded += text.slice(end, at);
		end = text.indexOf(';', at) + 1;
		const character = end - at <= LONGEST ? FREQUENT.get(text.slice(at, end)) : undefined;
		if (!character) return undefined;
		decoded += character;
	}
	return decoded + text.slice(end);
}

/**
 * Returns the text with its character references replaced, as a `textarea` reads its content: markup stays as
 * it is written. A value that isn't a string, as a server may send, is returned unchanged.
 */
export function decodeEntities(text: string): string {
	const first = typeof text === 'string' ? text.indexOf('&') : -1;
	return first < 0 ? text : (decodeFrequent(text, first) ?? decodeHTML(text));
}

/**
 * Returns HTML in the form in which a user edits it in a plain text field. The field's text is read as HTML
 * again, so a reference stays if its character would otherwise be read as markup.
 */
export const decodeForField = (html: string): string =>
	html.replace(/&#?\w+;/g, (reference, at: number) => {
		const sign = decodeEntities(reference);
		const next = html.slice(at + reference.length);
		const isNeeded =
			(sign === '<' && /^[a-z!/?&]/i.test(next)) || (sign === '&' && /^#?\w+;/.test(next));
		return isNeeded ? reference : sign;
	});

/** Returns the text of an attribute's value. An unfinished reference stays, as it may be part of an address. */
export function decodeAttribute(text: string): string {
	const first = text.indexOf('&');
	return first < 0 ? text : (decodeFrequent(text, first) ?? decodeHTMLAttribute(text));
}
