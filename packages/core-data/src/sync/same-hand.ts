import type { SharedDocument } from './shared-text';

/** A number that every editor works out alike for a text, and hardly ever for two different ones. */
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

/** The numbers that documents draw for single authors are smaller. */
const FIRST_ALIKE = 2 ** 32;

/** Whether several people write as this author, by `writeAlike`. */
export const isAlike = (author: number): boolean => author >= FIRST_ALIKE;

/** The author as whom everybody writes `what`. */
export function authorOf(what: string): number {
	const author = digest(what);
	return isAlike(author) ? author : author + FIRST_ALIKE;
}

/**
 * Writes into the document what others may write into their copies at the same time, so that it stands there once.
 * A document tells changes apart by their author, and `what` names one whom all of them share. They must write exactly
 * the same.
 */
export function writeAlike(document: SharedDocument, what: string, write: () => void): void {
	const { clientID } = document;
	document.clientID = authorOf(what);
	write();
	document.clientID = clientID;
}
