/** An ampersand that begins no character reference. Text that already holds references is stored as it is: saved posts rely on it. */
const BARE_AMPERSAND = /&(?!(?:[a-z0-9]+|#[0-9]+|#x[a-f0-9]+);)/gi;

/** The text as it stands in saved markup. References that it already holds stay. */
export function escapeHTML(text: string): string {
	if (text.includes('&')) text = text.replace(BARE_AMPERSAND, '&amp;');
	if (text.includes('<')) text = text.replace(/</g, '&lt;');
	return text;
}

/**
 * The text as it stands between the double quotes of a saved attribute. References that it
 * already holds stay.
 */
export function escapeAttribute(text: string): string {
	text = escapeHTML(text);
	if (text.includes('"')) text = text.replace(/"/g, '&quot;');
	// Readers that look for shortcodes take a bare ">" for the end of the tag.
	if (text.includes('>')) text = text.replace(/>/g, '&gt;');
	return text;
}

const REFERENCE = /&(?=(?:[a-z0-9]+|#[0-9]+|#x[a-f0-9]+);)/gi;

/**
 * What was read from an attribute, such that `escapeAttribute` writes that attribute again: what only looks like
 * a reference there must not become one.
 */
export const spellOutReferences = (text: string): string =>
	text.includes('&') ? text.replace(REFERENCE, '&amp;') : text;

/** The text such that reading it as HTML gives exactly this text back, references typed out included. */
export function escapeEditableHTML(text: string): string {
	if (text.includes('&')) text = text.replace(/&/g, '&amp;');
	if (text.includes('<')) text = text.replace(/</g, '&lt;');
	return text;
}

// Control characters, blanks, quotes, ">", "/", "=" and the code points that Unicode keeps free.
// oxlint-disable-next-line no-control-regex
const INVALID_IN_NAME = /[\u0000-\u0020"'>/=\u007F-\u009F\uFDD0-\uFDEF\uFFFE\uFFFF]/;

/** Whether HTML can hold an attribute of this name. */
export function isValidAttributeName(name: string): boolean {
	return name !== '' && !INVALID_IN_NAME.test(name);
}
