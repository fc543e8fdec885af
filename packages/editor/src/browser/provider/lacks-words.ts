import { getVisibleText } from '../../word-count/visible-text';

/** The most letters that are changed where somebody corrects a few words. */
const MOST_CORRECTED = 20;

/** The number of letters in a row that two texts must share before these letters count as kept. */
const LONG_ENOUGH = 6;

const lettersIn = (lines: readonly string[]): string =>
	lines
		.join('')
		.normalize('NFKC')
		.toLowerCase()
		.replace(/[^\p{L}\p{M}\p{N}]/gu, '');

/** Counts the letters of `former` that `text` hasn't kept. */
function countMissing(text: string, former: string): number {
	const length = Math.min(LONG_ENOUGH, Math.ceil(former.length / 8));
	const kept = new Set<string>();
	for (let at = 0; at < text.length; at++) kept.add(text.slice(at, at + length));
	let missing = 0;
	let end = 0;
	for (let at = 0; at < former.length; at++) {
		if (kept.has(former.slice(at, at + length))) end = at + length;
		else if (at >= end) missing++;
	}
	return missing;
}

const linesOf = (html: string): string[] => getVisibleText(html).split('\n');

/**
 * Returns the letters of those lines that aren't among the others. A long post contains the words of any
 * missing sentence elsewhere, so only changed lines are compared.
 */
function findChanged(lines: readonly string[], others: readonly string[]): string {
	const known = new Set(others);
	return lettersIn(lines.filter((line) => !known.has(line)));
}

const countFiles = (html: string): number => html.match(/\ssrc=/g)?.length ?? 0;

/**
 * Whether a text has fewer pictures and other files than the former one, or lacks more of its words than
 * somebody corrects who goes on with the text on another device. The letters are counted, as many languages
 * have no spaces between words.
 */
export function lacksWords(text: string, former: string): boolean {
	if (text === former) return false;
	const [now, before] = [linesOf(text), linesOf(former)];
	const missing = countMissing(findChanged(now, before), findChanged(before, now));
	const most = Math.min(MOST_CORRECTED, lettersIn(before).length / 2);
	return missing > most || countFiles(text) < countFiles(former);
}
