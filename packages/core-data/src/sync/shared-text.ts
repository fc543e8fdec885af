import { sameEnd, sameStart } from '@veltrane/rich-text';
import type { SyncConfig } from '@veltrane/sync';
import { match } from './matching';
import { isAlike, writeAlike } from './same-hand';

export type SharedDocument = Parameters<SyncConfig['fromCRDTDoc']>[0];
type SharedText = ReturnType<SharedDocument['getText']>;

/**
 * Matches one piece of an HTML text: a comment, a tag, a character reference or a letter. A shared text
 * contains each piece as one item, so that people who write at the same time never leave half a tag. The end
 * of a comment or a tag is only searched up to the next one. Otherwise, a text in which many of them have no
 * end would take too long.
 */
const PIECES = /<!--(?:(?!<!--)[^])*?-->|<[a-z/](?:"[^"]*"|'[^']*'|[^'"<>])*>|&#?\w+;|[^]/giu;

export const toPieces = (html: string): readonly string[] => html.match(PIECES) ?? [];

export const isMarkup = (piece: string): boolean =>
	piece.length > 1 && (piece[0] === '<' || piece[0] === '&');

const LETTER = /^[\p{L}\p{M}\p{N}]/u;

export const isWord = (piece: string): boolean => LETTER.test(piece);

const lengthOf = (piece: string) => (isMarkup(piece) ? 1 : piece.length);

/**
 * An item in a shared text that says which part of the list shows the words after it. Letters always stay in
 * the text in which they were written. If somebody splits a paragraph, joins it to another one or makes a
 * list of it, a seam assigns the words to another part. So words that others write among them at the same
 * time move along.
 */
export interface Seam {
	/** Makes an editor of an earlier version, which doesn't know seams, show nothing in this place. */
	readonly html: '';
	/** The name of the part that shows the words, as in `ListParts`. */
	readonly owner: string;
	/** Determines the order in which the owner shows its stretches: they are sorted by this text. */
	readonly place: string;
}

/** The words in a shared text from one seam to the next. */
export interface Stretch {
	readonly text: SharedText;
	/** The index in the text at which the words begin. */
	readonly index: number;
	/** The seam before the words. Missing for the words at the beginning of the text. */
	readonly seam?: Seam;
	readonly pieces: readonly string[];
}

/**
 * Returns a name for a position in a text, which is the same in every copy of the document. It consists of
 * the ids of the letters on both sides, even if these letters were deleted.
 */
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

/** For each author of a document, how many of the author's changes an editor has received. */
export type Known = Readonly<Record<string, number>>;

/**
 * Returns how many changes of each author this editor has received. If `given` is set, the changes of other
 * people count only as far as one of its entries covers them.
 */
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

/**
 * Returns the words of a text, divided at its seams. If `known` is given, words that it doesn't cover are
 * left out.
 */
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
	// The pieces are inserted from the last to the first, so that all of them can be inserted at the same
	// index.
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

/**
 * Inserts pieces that others may insert at the same position at the same time, so that the text contains them
 * only once.
 */
export function insertAlike(
	document: SharedDocument,
	name: string,
	text: SharedText,
	index: number,
	pieces: readonly string[],
): void {
	let at = index;
	for (let start = 0, end; start < pieces.length; start = end) {
		// If the pieces begin with a space, each word is inserted together with the space before it.
		// Otherwise, the words that two people insert here could become one word.
		const isBlank = pieces[0] === ' ' && pieces[start] === ' ';
		end = start + (isBlank ? 2 : 1);
		const added = pieces.slice(start, end);
		const what = JSON.stringify([name, added, nameSpot(text, at)]);
		writeAlike(document, what, () => insert(text, at, added));
		at += added.reduce((sum, piece) => sum + lengthOf(piece), 0);
	}
}

export const fillText = (text: SharedText, html: string): void => insert(text, 0, toPieces(html));

/** Returns the indexes at which words begin. A piece that is no letter counts as a word of its own. */
const findStarts = (pieces: readonly string[]): number[] =>
	pieces.flatMap((piece, index) =>
		index > 0 && LETTER.test(piece) && LETTER.test(pieces[index - 1]!) ? [] : index,
	);

export const joinWords = (pieces: readonly string[]): string[] => {
	const starts = findStarts(pieces);
	return starts.map((start, index) => pieces.slice(start, starts[index + 1]).join(''));
};

/**
 * Matches the words of two texts, and the pieces between them, like `match`. A blank only matches beside a
 * word that does. Otherwise, two texts that have no word in common would still match in each blank.
 */
export function matchWords(was: readonly string[], now: readonly string[]): number[] {
	const nameAll = (pieces: readonly string[]) => {
		let word = '';
		return pieces.map((piece) => piece && (isWord(piece) ? (word = piece) : word + piece));
	};
	const matches = match(nameAll(was), nameAll(now));
	const taken = new Set(matches);
	for (let at = was.length - 1; at > 0; at--) {
		const [piece, place] = [was[at - 1]!, matches[at]! - 1];
		const isFree = matches[at - 1]! < 0 && !taken.has(place);
		if (isFree && !isWord(piece) && piece === now[place]) matches[at - 1] = place;
	}
	return matches;
}

/**
 * Returns, for each piece of one text, the index of the same piece in another text, or -1 if it isn't there.
 * Whole words are matched first. So if "the then" becomes "then", this is the second word, and not the first
 * one with an "n" of the second.
 */
function matchTexts(was: readonly string[], now: readonly string[]): number[] {
	const matches = was.map(() => -1);
	const [wasStarts, nowStarts] = [findStarts(was), findStarts(now)];
	const words = matchWords(joinWords(was), joinWords(now));
	let [start, nowStart] = [0, 0];
	/**
	 * Matches the pieces before `end` and `nowEnd` that lie after the last matched word. They match if the
	 * only difference is that something was added or removed in one place, for example in the middle of a
	 * word.
	 */
	const compare = (end: number, nowEnd: number) => {
		const [former, current] = [was.slice(start, end), now.slice(nowStart, nowEnd)];
		const most = Math.min(former.length, current.length);
		const first = sameStart(former, current);
		const last = sameEnd(former, current, most - first);
		if (first + last < most) {
			// These are different words that have some letters in common. If these letters matched, deleting
			// the old word would also delete them from the new one.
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

/** A position in a shared text. */
interface Spot {
	readonly text: SharedText;
	readonly index: number;
}

/** Returns the position before each piece, and the position after each piece. */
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
 * Assigns the words after the first `count` pieces of `from` to another part of the list, together with what
 * others have written among them. `name` returns the owner and the place for the seam before each stretch. It
 * is called in the order of the stretches. If the words have moved in another list, others may bring the same
 * seams at the same time.
 */
export function handOver<Words extends Stretch>(
	stretches: readonly Words[],
	from: readonly string[],
	count: number,
	name: (stretch: Words) => Omit<Seam, 'html'>,
	isLive: boolean,
): void {
	const there = stretches.flatMap(({ pieces }) => pieces);
	const places = matchTexts(from, there);
	const first = places.slice(count).find((place) => place >= 0);
	let left = first ?? Math.max(-1, ...places.slice(0, count)) + 1;
	const seams: { at: Spot; seam: Seam }[] = [];
	for (const stretch of stretches) {
		const { text, index, pieces } = stretch;
		// A seam before nothing would double with each further move of the same words.
		if (pieces.length === 0) continue;
		if (left > 0 && left >= pieces.length) {
			left -= pieces.length;
			continue;
		}
		const before = pieces.slice(0, left).reduce((sum, piece) => sum + lengthOf(piece), 0);
		seams.push({ at: { text, index: index + before }, seam: { html: '', ...name(stretch) } });
		left = 0;
	}
	// The seams are inserted from the last to the first, so that the indexes stay valid. Former seams aren't
	// removed, as other editors may still need them.
	for (const { at, seam } of seams.sort((one, other) => other.at.index - one.at.index)) {
		const { text, index } = at;
		const put = () => text.insertEmbed(index, seam);
		if (isLive) put();
		else writeAlike(text.doc!, JSON.stringify([seam, nameSpot(text, index)]), put);
	}
}

/** Pieces that are going to be inserted before the present piece with the index `at`. */
interface Added {
	readonly at: number;
	readonly pieces: string[];
}

/**
 * Inserts spaces between words that would otherwise become one word, because a word was added or something
 * between two words was removed.
 */
function keepApart(
	there: readonly string[],
	removed: readonly { at: number }[],
	added: Added[],
): void {
	const gone = new Set(removed.map(({ at }) => at));
	const left = there.flatMap((piece, at) => (gone.has(at) ? [] : { at, pieces: [piece] }));
	// If several entries of `added` have the same index, they are listed from the end of the text to its
	// beginning, so their order is reversed.
	const all = [...added.toReversed(), ...left].sort((one, other) => one.at - other.at);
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
 * Returns `places` without coincidences. `places` says where the pieces of a former text are in the text
 * `now`, and `otherPlaces` where they are in the text of somebody else. If one of the two people has removed
 * a passage and the other one has written a new passage there, the two passages often have words like "the"
 * in common. If these counted as the same words, they would be removed from the new passage too.
 */
function omitCoincidences(
	places: readonly number[],
	now: readonly string[],
	otherPlaces: readonly number[],
): number[] {
	const isNew = (place: number) => place in now && !places.includes(place);
	const left = [...places];
	for (let start = 0, end; start < places.length; start = end + 1) {
		end = start;
		while (otherPlaces[end]! < 0) end++;
		if (end === start) continue;
		const words = places.slice(start, end).filter((place) => place >= 0 && isWord(now[place]!));
		// The next word is two pieces away, as there is a space between the two. One word needs new ones on
		// both sides, as a word that somebody has only corrected still has a former one beside it.
		const isChance =
			words.every((at) => isNew(at - 2) || isNew(at + 2)) &&
			words.some((at) => isNew(at - 2) && isNew(at + 2));
		if (isChance) left.fill(-1, start, end);
	}
	return left;
}

/**
 * Makes the changes that lead from one HTML text to another in shared texts, which others may have changed
 * too. `from` can consist of several texts that were joined. Nothing that others have written is deleted. If
 * the changes come from another list, `bring` is called to insert new pieces.
 */
export function editText(
	stretches: readonly Stretch[],
	from: readonly string[],
	to: string,
	bring?: typeof insert,
): void {
	const isUnchanged = stretches.flatMap(({ pieces }) => pieces).join('') === from.join('');
	// If others have changed the text, or may insert the same words, only whole words are compared and
	// inserted. Otherwise, a word could end up with letters of two people.
	const split = !bring && isUnchanged ? (all: readonly string[]) => all : joinWords;
	const parts = stretches.map((stretch) => ({ ...stretch, pieces: split(stretch.pieces) }));
	const there = parts.flatMap(({ pieces }) => pieces);
	const was = from.flatMap((text) => split(toPieces(text)));
	const now = split(toPieces(to));
	const [theirs, mine] = [matchTexts(was, there), matchTexts(was, now)];
	const places = omitCoincidences(theirs, there, mine);
	const newPlaces = omitCoincidences(mine, now, theirs);
	const removed: { at: number }[] = [];
	const added: Added[] = [];

	const add = (at: number, start: number, end: number) =>
		start < end && added.push({ at, pieces: now.slice(start, end) });
	let [end, before] = [now.length, there.length];
	for (let index = was.length - 1; index >= 0; index--) {
		const [place, newPlace] = [places[index]!, newPlaces[index]!];
		if (newPlace >= 0) {
			// If others have deleted or replaced this piece, the words that follow it are added after what
			// they have written.
			add(place < 0 ? before : place + 1, newPlace + 1, end);
			end = newPlace;
			if (place >= 0) before = place;
		} else if (place >= 0) {
			removed.push({ at: place });
		}
	}
	add(0, 0, end);

	if (split === joinWords) {
		keepApart(there, removed, added);
	}
	const { before: spots, behind } = findSpots(parts);
	const start = spots[0] ?? parts[0]!;
	const edits = [
		...removed.map(({ at }) => ({ ...spots[at]!, at, pieces: undefined })),
		...added.map(({ at, pieces }) => ({ ...(behind[at - 1] ?? start), at, pieces })),
	];
	// The edits are made from the last to the first, so that the indexes stay valid.
	for (const { text, index, at, pieces } of edits.sort((one, other) => other.index - one.index)) {
		if (pieces) {
			(bring ?? insert)(text, index, pieces);
		} else {
			text.delete(index, lengthOf(there[at]!));
		}
	}
}
