import { sameEnd, sameStart } from '@veltrane/rich-text';
import { isWord, joinWords, matchWords, toPieces } from './shared-text';

/**
 * The number of pieces in a row by which words are found in another text: at least four words and the spaces
 * between them. Two people hardly ever write four words alike.
 */
const RUN = 9;

/** The number of pieces in a row by which words are found that somebody has moved: two words and a space. */
const MOVED_RUN = 3;

/** Returns all runs of this many pieces, and the shorter ones at the end. */
const toRuns = (pieces: readonly string[], size: number) =>
	pieces.map((_, at) => pieces.slice(at, at + size));

const nameRun = (run: readonly string[]) => run.join('\n');

/** Returns the indexes of the pieces that belong to a run of this size for which `isFound` is true. */
function findRuns(
	pieces: readonly string[],
	size: number,
	isFound: (run: readonly string[]) => boolean,
): Set<number> {
	const found = new Set<number>();
	for (const [start, run] of toRuns(pieces, size).entries()) {
		if (run.length < size || !isFound(run)) continue;
		run.forEach((_, at) => found.add(start + at));
	}
	return found;
}

const countWords = (pieces: readonly string[]): number => pieces.filter(isWord).length;

/** Returns a text's words and the pieces between them. An empty piece stands for each end of the text. */
const split = (html: string): string[] => ['', ...joinWords(toPieces(html)), ''];

/** Joins pieces to a text. Two words never become one, as the pieces between them may have been left out. */
const joinApart = (pieces: readonly string[]): string =>
	pieces.reduce((text, piece, at) => {
		const isGlued = at > 0 && isWord(pieces[at - 1]!) && isWord(piece);
		return text + (isGlued ? ' ' : '') + piece;
	}, '');

/** Returns the pieces of a changed text, with empty ones in place of the words that it had before. */
function omitFormer(was: readonly string[], now: readonly string[]): string[] {
	const former = new Set(matchWords(was, now));
	return now.map((piece, at) => (former.has(at) && isWord(piece) ? '' : piece));
}

/** The words that were added to the texts of a list, as they are found among those that are brought there. */
export class Additions {
	private readonly runs = new Set<string>();
	/** Short runs of the words that were found. */
	private readonly found = new Set<string>();

	constructor(texts: readonly (readonly [was: string, now: string])[]) {
		for (const [was, now] of texts) {
			const added = was === now ? [] : omitFormer(split(was), split(now));
			for (const run of toRuns(added, RUN)) this.runs.add(nameRun(run));
		}
	}

	private note(pieces: readonly string[]): readonly string[] {
		for (const run of toRuns(['', ...pieces, ''], MOVED_RUN)) this.found.add(nameRun(run));
		return pieces;
	}

	/** Divides pieces into those that are among these additions, and the others. */
	private divide(pieces: readonly string[]): readonly [known: string[], others: string[]] {
		const found = findRuns(pieces, RUN, (run) => this.runs.has(nameRun(run)));
		return [pieces.filter((_, at) => found.has(at)), pieces.filter((_, at) => !found.has(at))];
	}

	/** Returns the text without the words that are among these additions. */
	omitFrom(text: string): string {
		const [known, others] = this.divide(joinWords(toPieces(text)));
		this.note(known);
		return joinApart(others);
	}

	/**
	 * Returns the text `from` with those words of `to` that are among these additions, or were added in the
	 * same place in `there`.
	 */
	addTo(from: string, to: string, there: string): string {
		if (from === to) return from;
		const [was, now] = [split(from), split(to)];
		const places = matchWords(now, split(there));
		const theirs = omitFormer(was, split(there));
		const pieces: string[] = [];
		let start = 0;
		for (const [index, end] of matchWords(was, now).entries()) {
			if (end >= 0) {
				const beside = [places[start - 1] ?? -1, places[end]!] as const;
				pieces.push(...this.note(this.findCommon(now.slice(start, end), theirs, ...beside)));
				start = end + 1;
			}
			pieces.push(was[index]!);
		}
		return joinApart(pieces);
	}

	/**
	 * Returns those of the `added` pieces that others have added too. In `theirs`, the pieces beside the
	 * added ones have the indexes `before` and `after`, or -1 if they are missing there.
	 */
	private findCommon(
		added: readonly string[],
		theirs: readonly string[],
		before: number,
		after: number,
	): readonly string[] {
		const there = theirs.slice(before + 1, after < 0 ? undefined : after);
		const first = before < 0 ? 0 : sameStart(added, there);
		const most = Math.min(added.length, there.length) - first;
		const last = after < 0 ? 0 : sameEnd(added, there, most);
		if (first + last === added.length) return added;
		const [left, right] = [added.slice(0, first), added.slice(added.length - last)];
		// One of the texts may have only the beginning of a word, as its author has gone on typing.
		const [word, ...rest] = added.slice(first);
		const [other = '', ...others] = before < 0 ? [] : there.slice(first);
		const isLast = !rest.some(isWord) || !others.some(isWord);
		if (isWord(other) && isLast && (word!.startsWith(other) || other.startsWith(word!))) {
			left.push(word!.length < other.length ? word! : other);
		}
		// Two different sentences often begin or end with the same words. If one of the texts has no others, its
		// author hasn't gone on typing yet.
		const common = countWords([...left, ...right]);
		const [fewer, more] = [countWords(added), countWords(there)].sort((one, other) => one - other);
		if (common < fewer! && common <= more! / 2) return this.divide(added)[0];
		const [middle] = this.divide(added.slice(left.length, added.length - last));
		return [left, middle, right].flatMap((pieces) => (pieces.some(isWord) ? pieces : []));
	}

	/**
	 * Returns the text `from` without those words that `to` lacks, but that were found in another text, while
	 * the list has them only once at `present`. So somebody has moved these words, and somebody else has moved
	 * them back. If they were deleted here, they would be lost.
	 */
	omitMoved(from: string, to: string, present: string): string {
		const [was, now] = [split(from), split(to)];
		const kept = new Set(matchWords(now, was));
		const isMoved = (run: readonly string[]) => {
			const words = run.join('');
			const isOnlyHere = present.indexOf(words) === present.lastIndexOf(words);
			return this.found.has(nameRun(run)) && isOnlyHere && !to.includes(words);
		};
		const moved = findRuns(omitFormer(now, was), MOVED_RUN, isMoved);
		return was.filter((_, at) => kept.has(at) || !moved.has(at)).join('');
	}
}
