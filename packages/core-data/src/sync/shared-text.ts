import { sameEnd, sameStart } from '@veltrane/rich-text';
import type { SyncConfig } from '@veltrane/sync';
import { match } from './matching';
import { isAlike, writeAlike } from './same-hand';

export type SharedDocument = Parameters<SyncConfig['fromCRDTDoc']>[0];
type SharedText = ReturnType<SharedDocument['getText']>;

/**
 * A tag, a character reference or a letter. A shared text has each as one thing, so that two people who write at once
 * never leave half a tag. The end of a tag is looked for up to the next one alone: a text may have many that never end.
 */
const PIECES = /<!--(?:(?!<!--)[^])*?-->|<[a-z/](?:"[^"]*"|'[^']*'|[^'"<>])*>|&#?\w+;|[^]/giu;

export const toPieces = (html: string): readonly string[] => html.match(PIECES) ?? [];

export const isMarkup = (piece: string): boolean =>
	piece.length > 1 && (piece[0] === '<' || piece[0] === '&');

const LETTER = /^[\p{L}\p{M}\p{N}]/u;

const lengthOf = (piece: string) => (isMarkup(piece) ? 1 : piece.length);

/**
 * Says in a shared text which part of the list shows the words behind it. Letters never leave the text that they were
 * written in: where somebody splits a paragraph, joins it to another one or makes a list of it, a seam moves the words.
 * So what others write among them in the meantime comes along.
 */
export interface Seam {
	/** What an editor shows that knows no seams. */
	readonly html: '';
	/** The part of the list that shows the words, named "block part". */
	readonly owner: string;
	/** Sorts the stretches of one owner. */
	readonly place: string;
}

/** The words in a shared text up to the next seam. */
export interface Stretch {
	readonly text: SharedText;
	/** Where the words begin in the text. */
	readonly index: number;
	/** The seam before the words, unless they begin the text. */
	readonly seam?: Seam;
	readonly pieces: readonly string[];
}

/** Names a place in a text by the letters on both sides, also deleted ones: every copy names it the same. */
function nameSpot(text: SharedText, index: number): string {
	let left = '';
	let at = 0;
	for (let item = text._start; item; item = item.right) {
		const { id, length } = item;
		const size = item.countable && !item.deleted ? length : 0;
		if (at + size > index) {
			const right = id.clock + index - at;
			return `${at < index ? `${id.client} ${right - 1}` : left},${id.client} ${right}`;
		}
		at += size;
		left = `${id.client} ${id.clock + length - 1}`;
	}
	return `${left},`;
}

/** How much an editor has heard of each author of a document. */
export type Known = Readonly<Record<string, number>>;

/** How much this editor has heard of each author. Where something is `given`, only that much counts of other people. */
export function getKnown({ clientID, store }: SharedDocument, given?: readonly Known[]): Known {
	const known: Record<string, number> = {};
	for (const [author, changes] of store.clients) {
		const { id, length } = changes.at(-1)!;
		const isOwn = author === clientID || isAlike(author);
		known[author] =
			!given || isOwn ? id.clock + length : Math.max(0, ...given.map((each) => each[author] ?? 0));
	}
	return known;
}

/** Reads the words of a text; where `known` is given, those alone. */
export function readStretches(text: SharedText, known?: Known): Stretch[] {
	let index = 0;
	let pieces: string[] = [];
	const stretches: Stretch[] = [{ text, index, pieces }];
	for (let item = text._start; item; item = item.right) {
		const { id, content, countable, deleted, length } = item;
		if (!countable || deleted) continue;
		const count = known ? (known[id.client] ?? 0) - id.clock : length;
		const all = content.getContent().slice(0, Math.max(0, count));
		for (const piece of typeof all[0] === 'string' ? all.join('') : all) {
			if (typeof piece === 'string') {
				pieces.push(piece);
			} else if ('owner' in piece) {
				pieces = [];
				stretches.push({ text, index: index + 1, seam: piece, pieces });
			} else {
				pieces.push(piece.html);
			}
		}
		index += length;
	}
	return stretches;
}

function insert(text: SharedText, index: number, pieces: readonly string[]): void {
	let letters = '';
	// From the last piece on, so that each goes to the same index.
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

/** Inserts pieces that others may bring to the same place at the same time: each stands there once. */
export function insertAlike(
	document: SharedDocument,
	name: string,
	text: SharedText,
	index: number,
	pieces: readonly string[],
): void {
	let at = index;
	for (let start = 0, end; start < pieces.length; start = end) {
		// Behind other words, each comes with the blank before it: those of two people would become one word.
		const isBlank = pieces[0] === ' ' && pieces[start] === ' ';
		end = start + (isBlank ? 2 : 1);
		const added = pieces.slice(start, end);
		const what = JSON.stringify([name, added, nameSpot(text, at)]);
		writeAlike(document, what, () => insert(text, at, added));
		at += added.reduce((sum, piece) => sum + lengthOf(piece), 0);
	}
}

export const fillText = (text: SharedText, html: string): void => insert(text, 0, toPieces(html));

/** The indexes at which words begin. A piece that is no letter counts as a word of its own. */
const findStarts = (pieces: readonly string[]): number[] =>
	pieces.flatMap((piece, index) =>
		index > 0 && LETTER.test(piece) && LETTER.test(pieces[index - 1]!) ? [] : index,
	);

const joinWords = (pieces: readonly string[]): string[] => {
	const starts = findStarts(pieces);
	return starts.map((start, index) => pieces.slice(start, starts[index + 1]).join(''));
};

/**
 * For each piece of one text, its index in another one, or -1. Words are matched first: the "then" that is left of "the
 * then" is the second word, not the first one with an "n" of the second.
 */
function matchTexts(was: readonly string[], now: readonly string[]): number[] {
	const matches = was.map(() => -1);
	const [wasStarts, nowStarts] = [findStarts(was), findStarts(now)];
	const words = match(joinWords(was), joinWords(now));
	let [start, nowStart] = [0, 0];
	/** Matches what two words have between them that both texts have: somebody has written in the middle of it. */
	const compare = (end: number, nowEnd: number) => {
		const [former, current] = [was.slice(start, end), now.slice(nowStart, nowEnd)];
		const most = Math.min(former.length, current.length);
		const first = sameStart(former, current);
		const last = sameEnd(former, current, most - first);
		if (first + last < most) {
			// This is another word with some of the same letters. Whoever deletes the old one must take none of them.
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

/** A place in shared texts. */
interface Spot {
	readonly text: SharedText;
	readonly index: number;
}

/** The places before each of the pieces, and those behind each. */
function findSpots(stretches: readonly (Spot & Pick<Stretch, 'pieces'>)[]): {
	before: Spot[];
	behind: Spot[];
} {
	const before: Spot[] = [];
	const behind: Spot[] = [];
	for (const { text, index, pieces } of stretches) {
		let at = index;
		for (const piece of pieces) {
			before.push({ text, index: at });
			at += lengthOf(piece);
			behind.push({ text, index: at });
		}
	}
	return { before, behind };
}

/**
 * Moves the words behind the first `count` pieces of `from` to another part of the list, with all that others have
 * written among them. `name` tells the new owner of each stretch, in their order.
 */
export function handOver<Words extends Stretch>(
	stretches: readonly Words[],
	from: readonly string[],
	count: number,
	name: (stretch: Words) => Omit<Seam, 'html'>,
): void {
	const there = stretches.flatMap(({ pieces }) => pieces);
	const places = matchTexts(from, there);
	const first = places.slice(count).find((place) => place >= 0);
	let left = first ?? Math.max(-1, ...places.slice(0, count)) + 1;
	const seams: { at: Spot; seam: Seam }[] = [];
	for (const stretch of stretches) {
		const { text, index, pieces } = stretch;
		if (left > 0 && left >= pieces.length) {
			left -= pieces.length;
			continue;
		}
		const before = pieces.slice(0, left).reduce((sum, piece) => sum + lengthOf(piece), 0);
		seams.push({ at: { text, index: index + before }, seam: { html: '', ...name(stretch) } });
		left = 0;
	}
	// From the last seam on, so that the indexes before it stay right. Former seams stay: others may still read by them.
	for (const { at, seam } of seams.sort((one, other) => other.at.index - one.at.index)) {
		at.text.insertEmbed(at.index, seam);
	}
}

/**
 * How many of the `added` pieces others have written in the same place too: so many at its beginning, and so many at its
 * end. Only whole words count, with what stands between them.
 */
function findCommonEnds(
	added: readonly string[],
	theirs: readonly string[],
): [first: number, last: number] {
	const isWord = (index: number) => LETTER.test(added[index]!);
	let first = sameStart(added, theirs);
	while (first > 0 && first < added.length && !isWord(first - 1)) {
		first--;
	}
	let last = sameEnd(added, theirs, Math.min(added.length, theirs.length) - first);
	while (last > 0 && first + last < added.length && !isWord(added.length - last)) {
		last--;
	}
	return [first, last];
}

/** Pieces to be added in front of the one at a place. */
interface Added {
	readonly at: number;
	readonly pieces: string[];
}

/** Puts blanks between words that would become one, because they were added or what stood between them is removed. */
function keepApart(
	there: readonly string[],
	removed: readonly { at: number }[],
	added: Added[],
): void {
	const gone = new Set(removed.map(({ at }) => at));
	const left = there.flatMap((piece, at) => (gone.has(at) ? [] : { at, pieces: [piece] }));
	// Of several additions in one place, the last one comes first.
	const all = [...added.filter(({ pieces }) => pieces.length > 0).toReversed(), ...left].sort(
		(one, other) => one.at - other.at,
	);
	for (const [index, next] of all.entries()) {
		const before = all[index - 1];
		if (!before || !LETTER.test(before.pieces.at(-1)!) || !LETTER.test(next.pieces[0]!)) continue;
		if (added.includes(before)) {
			before.pieces.push(' ');
		} else if (added.includes(next) || next.at > before.at + 1) {
			added.push({ at: next.at, pieces: [' '] });
		}
	}
}

/**
 * Makes the changes that lead from one HTML text to another in shared texts. Others may have changed those too: nothing
 * of theirs is deleted, and what they have added as well isn't added twice. Where the changes are brought from another
 * list, `bring` inserts what is new.
 */
export function editText(
	stretches: readonly Stretch[],
	from: string,
	to: string,
	bring?: typeof insert,
): void {
	const isLive = !bring;
	const isUnchanged = stretches.flatMap(({ pieces }) => pieces).join('') === from;
	// Where others have changed the text, or may bring their words too, words stay whole: letters of two would be mixed.
	const split = isLive && isUnchanged ? (all: readonly string[]) => all : joinWords;
	const parts = stretches.map((stretch) => ({ ...stretch, pieces: split(stretch.pieces) }));
	const there = parts.flatMap(({ pieces }) => pieces);
	const [was, now] = [split(toPieces(from)), split(toPieces(to))];
	const [places, newPlaces] = [matchTexts(was, there), matchTexts(was, now)];
	const known = new Set(places);
	const removed: { at: number }[] = [];
	const added: Added[] = [];

	/** Adds what the new text has from `start` to `end`, between two pieces that stay. */
	function add(start: number, end: number, behind: number, before: number): void {
		if (start === end) return;
		const pieces = now.slice(start, end);
		const strangers: number[] = [];
		for (let place = behind; place < before; place++) {
			if (!known.has(place)) strangers.push(place);
		}
		const theirs = strangers.map((place) => there[place]!);
		const last = pieces.findLastIndex((piece) => LETTER.test(piece));
		if (!isLive && last >= 0 && theirs[last]?.startsWith(pieces[last]!)) {
			// The word's author has gone on with it since.
			pieces[last] = theirs[last];
		}
		const [first, rest] = findCommonEnds(pieces, theirs);
		const at = first > 0 ? strangers[first - 1]! + 1 : behind;
		added.push({ at, pieces: pieces.slice(first, pieces.length - rest) });
	}

	let [end, before] = [now.length, there.length];
	for (let index = was.length - 1; index >= 0; index--) {
		const [place, newPlace] = [places[index]!, newPlaces[index]!];
		if (newPlace >= 0) {
			// Where others have deleted or replaced this piece, what follows it stays behind their words.
			add(newPlace + 1, end, place < 0 ? before : place + 1, before);
			end = newPlace;
			if (place >= 0) before = place;
		} else if (place >= 0) {
			removed.push({ at: place });
		}
	}
	add(0, end, 0, before);

	if (split === joinWords) {
		keepApart(there, removed, added);
	}
	const { before: spots, behind } = findSpots(parts);
	const start = spots[0] ?? parts[0]!;
	const edits = [
		...removed.map(({ at }) => ({ ...spots[at]!, at, pieces: undefined })),
		...added.map(({ at, pieces }) => ({ ...(behind[at - 1] ?? start), at, pieces })),
	];
	// From the last one on, so that the indexes before it stay right.
	for (const { text, index, at, pieces } of edits.sort((one, other) => other.index - one.index)) {
		if (pieces) {
			(bring ?? insert)(text, index, pieces);
		} else {
			text.delete(index, lengthOf(there[at]!));
		}
	}
}
