import { match } from './matching';
import { isWord, joinWords, toPieces } from './shared-text';

/**
 * The number of pieces in a row by which long additions are compared: at least four words and the spaces
 * between them. Two people hardly ever write four words alike.
 */
const RUN = 9;

/** The number of pieces on both sides that have to be the same if less was added in one place. */
const BESIDE = 3;

/** Stands for the beginning and the end of a text. */
const ENDS = Array<string>(BESIDE).fill('');

const split = (html: string): string[] => [...ENDS, ...joinWords(toPieces(html)), ...ENDS];

interface Run {
	/** The index of the first piece. */
	readonly at: number;
	readonly length: number;
	/** The pieces as one text. */
	readonly name: string;
}

/** Returns the runs by which the additions in `now` are recognised in another text. */
function findRuns(was: readonly string[], now: readonly string[]): Run[] {
	const known = new Set(match(was, now));
	const runs: Run[] = [];
	const add = (at: number, end: number) =>
		runs.push({ at, length: end - at, name: now.slice(at, end).join('\n') });
	for (let start = 0, end; start < now.length; start = end + 1) {
		end = start;
		while (end < now.length && !known.has(end)) end++;
		for (let at = start; at + RUN <= end; at++) add(at, at + RUN);
		if (end > start && end < start + RUN) add(start - BESIDE, end + BESIDE);
	}
	return runs;
}

/** The words that were added to some texts, as they are found in other texts to which they were added too. */
export class Additions {
	/** For each run, the piece that follows it. */
	private readonly runs = new Map<string, string | undefined>();

	constructor(texts: readonly (readonly [was: string, now: string])[]) {
		for (const [was, now] of texts.filter(([former, current]) => former !== current)) {
			const pieces = split(now);
			for (const { at, length, name } of findRuns(split(was), pieces)) {
				this.runs.set(name, pieces[at + length]);
			}
		}
	}

	/** Returns `from` with the words that were added in `to` and are among these additions. */
	addTo(from: string, to: string): string {
		if (this.runs.size === 0 || from === to) return from;
		const [was, now] = [split(from), split(to)];
		const found = this.find(was, now);
		const pieces: string[] = [];
		let next = 0;
		const addUntil = (end: number) => {
			for (; next < end; next++) pieces.push(found.get(next) ?? '');
		};
		for (const [index, place] of match(was, now).entries()) {
			if (place >= 0) {
				addUntil(place);
				next++;
			}
			pieces.push(was[index]!);
		}
		addUntil(now.length);
		return pieces.join('');
	}

	/** Returns the text without the words that are among these additions. */
	omitFrom(text: string): string {
		const pieces = split(text);
		const found = this.find(split(''), pieces);
		return pieces.filter((piece, index) => found.get(index) !== piece).join('');
	}

	/** Returns the pieces that are among these additions, by their indexes in `now`. */
	private find(was: readonly string[], now: readonly string[]): Map<number, string> {
		const found = new Map<number, string>();
		for (const { at, length, name } of findRuns(was, now)) {
			if (!this.runs.has(name)) continue;
			const end = at + length;
			for (let index = at; index < end; index++) found.set(index, now[index]!);
			// The next word may be only the beginning of one that its author has finished since.
			const next = this.runs.get(name);
			if (next && isWord(next) && now[end]?.startsWith(next)) found.set(end, next);
		}
		return found;
	}
}
