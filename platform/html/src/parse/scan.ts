export function isLetter(char: string | undefined): boolean {
	return char !== undefined && (char >= 'a' ? char <= 'z' : char >= 'A' && char <= 'Z');
}

/**
 * Whether the character is white space, which separates the parts of a tag. Other control characters count as
 * letters.
 */
export const isBlank = (char: string | undefined): boolean =>
	char === ' ' || char === '\n' || char === '\t' || char === '\r' || char === '\f';

/** Whether there is a character, and it isn't white space. */
export const isFilled = (char: string | undefined): boolean =>
	char !== undefined && (char > ' ' || !isBlank(char));

/** Returns the index of the next "<" that begins markup, or the text's length. Any other "<" is text. */
export function nextMarkup(html: string, from: number): number {
	for (let at = html.indexOf('<', from); at >= 0; at = html.indexOf('<', at + 1)) {
		const mark = html[at + 1];
		if (mark === '/' || isLetter(mark) || mark === '!' || mark === '?') return at;
	}
	return html.length;
}

/** Returns the index after the tag name that begins at `at`. */
export function endOfName(html: string, at: number): number {
	let char = html[at]!;
	// Lower-case letters are checked first: nearly all names consist of them, and their codes are greater
	// than those of the characters that end a name.
	while (char >= 'a' || (isFilled(char) && char !== '>' && char !== '/')) char = html[++at]!;
	return at;
}

const COMMENT_END = /--!?>/g;

/**
 * Reads the comment that begins at `at`: with "<!--", or with another "<!", "<?" or "</" that doesn't begin a
 * tag.
 */
export function readComment(html: string, at: number): { text: string; end: number } {
	if (!html.startsWith('<!--', at)) {
		const start = html[at + 1] === '?' ? at + 1 : at + 2;
		const close = html.indexOf('>', start);
		if (close < 0) return { text: html.slice(start), end: html.length };
		return { text: html.slice(start, close), end: close + 1 };
	}
	const start = at + 4;
	if (html.startsWith('>', start)) return { text: '', end: start + 1 };
	if (html.startsWith('->', start)) return { text: '', end: start + 2 };
	COMMENT_END.lastIndex = start;
	const close = COMMENT_END.exec(html);
	if (!close) return { text: html.slice(start), end: html.length };
	return { text: html.slice(start, close.index), end: COMMENT_END.lastIndex };
}

/**
 * Returns the index of the end tag of an element that contains only text, or the text's length if there is
 * none.
 */
export function endOfText(html: string, from: number, tagName: string): number {
	let at = html.indexOf('</', from);
	while (at >= 0) {
		const end = at + 2 + tagName.length;
		const next = html[end];
		if (
			(next === undefined || isBlank(next) || next === '>' || next === '/') &&
			html.slice(at + 2, end).toLowerCase() === tagName
		) {
			return at;
		}
		at = html.indexOf('</', at + 2);
	}
	return html.length;
}
