import type { SyncConfig } from '@veltrane/sync';
import { match } from './matching';

export type SharedDocument = Parameters<SyncConfig['fromCRDTDoc']>[0];
type SharedText = ReturnType<SharedDocument['getText']>;

/**
 * What nobody may get between: a tag, a character reference, a letter. Tags and references stand in a shared
 * text as one thing each, so that two people who write at once never leave half of one.
 */
const PIECES = /<!--[^]*?-->|<[a-z/](?:"[^"]*"|'[^']*'|[^'">])*>|&#?\w+;|[^]/giu;

const toPieces = (html: string): readonly string[] => html.match(PIECES) ?? [];

const isMarkup = (piece: string) => piece.length > 1 && (piece[0] === '<' || piece[0] === '&');

const lengthOf = (piece: string) => (isMarkup(piece) ? 1 : piece.length);

const readPieces = (text: SharedText): string[] =>
	text
		.toDelta()
		.flatMap(({ insert }: { insert: string | { html: string } }) =>
			typeof insert === 'string' ? Array.from(insert) : insert.html,
		);

export const readText = (text: SharedText): string => readPieces(text).join('');

function insert(text: SharedText, index: number, pieces: readonly string[]): void {
	let letters = '';
	// From behind, so that the index holds for all of them.
	for (const piece of pieces.toReversed()) {
		if (!isMarkup(piece)) {
			letters = piece + letters;
			continue;
		}
		if (letters) {
			text.insert(index, letters);
			letters = '';
		}
		text.insertEmbed(index, { html: piece });
	}
	if (letters) {
		text.insert(index, letters);
	}
}

export const fillText = (text: SharedText, html: string): void => insert(text, 0, toPieces(html));

const LETTER = /^[\p{L}\p{M}\p{N}]/u;

/** Where the words among the pieces begin; all between them stands for itself. */
const findWords = (pieces: readonly string[]): number[] =>
	pieces.flatMap((piece, index) =>
		index > 0 && LETTER.test(piece) && LETTER.test(pieces[index - 1]!) ? [] : index,
	);

const joinWords = (pieces: readonly string[]): string[] => {
	const starts = findWords(pieces);
	return starts.map((start, index) => pieces.slice(start, starts[index + 1]).join(''));
};

/**
 * Finds the pieces of one text in another one. By words first: "then" that is left of "the then" has to be
 * the second word, not the beginning of the first one and the end of the second.
 */
function matchTexts(was: readonly string[], now: readonly string[]): number[] {
	const matches = was.map(() => -1);
	const [wasStarts, nowStarts] = [findWords(was), findWords(now)];
	const words = match(joinWords(was), joinWords(now));
	let [start, nowStart] = [0, 0];
	// Between two words that have stayed, something was put in or taken out in the middle.
	const compare = (end: number, nowEnd: number) => {
		let [first, last] = [0, 0];
		const most = Math.min(end - start, nowEnd - nowStart);
		while (first < most && was[start + first] === now[nowStart + first]) {
			first++;
		}
		while (first + last < most && was[end - last - 1] === now[nowEnd - last - 1]) {
			last++;
		}
		if (first + last < most) {
			// Another word, which has some letters in common: whoever deletes the old one takes none of them.
			return;
		}
		for (let at = 0; at < first; at++) {
			matches[start + at] = nowStart + at;
		}
		for (let at = 1; at <= last; at++) {
			matches[end - at] = nowEnd - at;
		}
	};
	for (const [index, place] of words.entries()) {
		if (place >= 0) {
			const [wordStart, nowWordStart] = [wasStarts[index]!, nowStarts[place]!];
			compare(wordStart, nowWordStart);
			const size = (wasStarts[index + 1] ?? was.length) - wordStart;
			for (let at = 0; at < size; at++) {
				matches[wordStart + at] = nowWordStart + at;
			}
			[start, nowStart] = [wordStart + size, nowWordStart + size];
		}
	}
	compare(was.length, now.length);
	return matches;
}

/**
 * Makes the changes that lead from one HTML text to another in a shared text, which others may have changed
 * too: nothing of theirs is taken out, and what they have added as well isn't added twice.
 */
export function editText(text: SharedText, from: string, to: string): void {
	const pieces = readPieces(text);
	// Where others have changed the text, words go in and out as a whole: their letters aren't mixed.
	const split = pieces.join('') === from ? (all: readonly string[]) => all : joinWords;
	const [was, now, there] = [toPieces(from), toPieces(to), pieces].map(split) as [
		readonly string[],
		readonly string[],
		readonly string[],
	];
	const places = matchTexts(was, there);
	const known = new Set(places);
	// Where each piece of the new text stands already; not at all where others have taken it out.
	const found = matchTexts(now, there).map((place) => (known.has(place) ? -1 : place));
	const isKept = new Set<number>();
	const edits: { at: number; added?: string[] }[] = [];
	for (const [index, place] of matchTexts(was, now).entries()) {
		if (place >= 0) {
			isKept.add(place);
			found[place] = places[index]!;
		} else if (places[index]! >= 0) {
			edits.push({ at: places[index]! });
		}
	}
	let at = 0;
	for (const [index, piece] of now.entries()) {
		if (found[index]! >= 0) {
			at = found[index]! + 1;
		} else if (!isKept.has(index)) {
			const last = edits.at(-1);
			if (last?.added && last.at === at) {
				last.added.push(piece);
			} else {
				edits.push({ at, added: [piece] });
			}
		}
	}

	const indexes = [0];
	for (const piece of there) {
		indexes.push(indexes.at(-1)! + lengthOf(piece));
	}
	// From behind, so that the indexes in front hold.
	for (const edit of edits.sort((one, other) => other.at - one.at)) {
		if (edit.added) {
			insert(text, indexes[edit.at]!, edit.added);
		} else {
			text.delete(indexes[edit.at]!, lengthOf(there[edit.at]!));
		}
	}
}
