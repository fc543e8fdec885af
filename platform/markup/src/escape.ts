/**
 * Matches an ampersand that doesn't begin a character reference. References in a text are stored as they are,
 * because saved posts rely on it.
 */
const BARE_AMPERSAND = /&(?!(?:[a-z0-9]+|#[0-9]+|#x[a-f0-9]+);)/gi;

/** Returns the text as it is written in saved markup. Character references in the text stay as they are. */
export function escapeHTML(text: string): string {
	if (text.includes('&')) text = text.replace(BARE_AMPERSAND, '&amp;');
	if (text.includes('<')) text = text.replace(/</g, '&lt;');
	return text;
}

/**
 * Returns the text as it is written between the double quotes of a saved attribute. Character references in
 * the text stay as they are.
 */
export function escapeAttribute(text: string): string {
	text = escapeHTML(text);
	if (text.includes('"')) text = text.replace(/"/g, '&quot;');
	// Code that looks for shortcodes would take a bare ">" for the end of the tag.
	if (text.includes('>')) text = text.replace(/>/g, '&gt;');
	return text;
}

const REFERENCE = /&(?=(?:[a-z0-9]+|#[0-9]+|#x[a-f0-9]+);)/gi;

/**
 * Returns a value that was read from an attribute in such a form that `escapeAttribute` writes the same
 * attribute again: text that only looks like a character reference must not become one.
 */
export const spellOutReferences = (text: string): string =>
	text.includes('&') ? text.replace(REFERENCE, '&amp;') : text;

/**
 * Returns the text in such a form that reading it as HTML gives exactly this text, even if it contains typed
 * character references.
 */
export function escapeEditableHTML(text: string): string {
	if (text.includes('&')) text = text.replace(/&/g, '&amp;');
	if (text.includes('<')) text = text.replace(/</g, '&lt;');
	return text;
}

// Control characters, spaces, quotes, ">", "/", "=" and the code points that Unicode reserves.
// oxlint-disable-next-line no-control-regex
const INVALID_IN_NAME = /[\u0000-\u0020"'>/=\u007F-\u009F\uFDD0-\uFDEF\uFFFE\uFFFF]/;

/** Whether HTML allows an attribute with this name. */
export function isValidAttributeName(name: string): boolean {
	return name !== '' && !INVALID_IN_NAME.test(name);
}
