import type { SharedDocument } from './shared-text';

/**
 * Returns a number for a text. Every editor calculates the same number for the same text, and different texts
 * hardly ever have the same number.
 */
export function digest(text: string): number {
	let [high, low] = [0x9e3779b9, 0x85ebca6b];
	for (let index = 0; index < text.length; index++) {
		const code = text.charCodeAt(index);
		high = Math.imul(high ^ code, 0x01000193);
		low = Math.imul(low ^ code, 0x5bd1e995);
		low ^= low >>> 15;
	}
	return (high & 0x1fffff) * 2 ** 32 + (low >>> 0);
}

/**
 * The lowest author number that `authorOf` returns. The random numbers that documents give to single authors
 * are lower.
 */
const FIRST_ALIKE = 2 ** 32;

/** Whether this is the number of an author that several people share, as returned by `authorOf`. */
export const isAlike = (author: number): boolean => author >= FIRST_ALIKE;

/** Returns the number of the author that everybody uses to write the change described by `what`. */
export function authorOf(what: string): number {
	const author = digest(what);
	return isAlike(author) ? author : author + FIRST_ALIKE;
}

/**
 * Makes a change that others may make in their copies of the document at the same time, so that the document
 * contains it only once. A document recognises a change by its author. So everybody makes this change as the
 * same author, which follows from `what`, and everybody has to write exactly the same.
 */
export function writeAlike(document: SharedDocument, what: string, write: () => void): void {
	const { clientID } = document;
	document.clientID = authorOf(what);
	write();
	document.clientID = clientID;
}
