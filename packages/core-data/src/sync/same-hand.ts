import type { SharedDocument } from './shared-text';

/** A number that is the same for the same text wherever it is worked out, and hardly ever for another one. */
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

/** The numbers that documents draw for their authors are smaller. */
const FIRST_ALIKE = 2 ** 32;

/** Whether an author is one that several people share. */
export const isAlike = (author: number): boolean => author >= FIRST_ALIKE;

/** The author that all share who write this. */
export function authorOf(what: string): number {
	const author = digest(what);
	return isAlike(author) ? author : author + FIRST_ALIKE;
}

/**
 * Writes into a document what others may write into their copies at the same time, without knowing of each
 * other. A document tells changes apart by their author: of one author, they are one change.
 */
export function writeAlike(document: SharedDocument, what: string, write: () => void): void {
	const { clientID } = document;
	document.clientID = authorOf(what);
	write();
	document.clientID = clientID;
}
