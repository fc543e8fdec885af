import { sameEnd, sameStart } from '@veltrane/rich-text';
import { dequal } from 'dequal/lite';
import { type Parts, isText } from './block-parts';
import { match } from './matching';
import { placeBetween } from './places';
import { authorOf, writeAlike } from './same-hand';
import {
	type Known,
	type SharedDocument,
	type Stretch,
	editText,
	fillText,
	handOver,
	insertAlike,
	isMarkup,
	readStretches,
	toPieces,
} from './shared-text';

/** Where a block stands: the key of its parent, and a text by which it sorts there. */
export type Place = readonly [parent: string, place: string];

/** A block's parts as they were, unless it is new, and as they are, unless it was deleted. */
export interface PartsChange {
	readonly key: string;
	readonly from?: Parts;
	readonly to?: Parts;
	/** The list lacks the block, though it was there before: others need all of its parts. */
	readonly isLost?: boolean;
}

/** The parts of all blocks by "block part", with the "place" of each, and "gone" for deleted ones. */
export type ListParts = Readonly<Record<string, unknown>>;

/** Names the post like a block: its parts are its title and excerpt. */
export const POST = 'post';

/** Whether this "block part" is a text. */
export const hasWords = (entry: string): boolean => isText(entry.slice(entry.indexOf(' ') + 1));

export function groupByBlock(parts: ListParts): Map<string, Record<string, unknown>> {
	const blocks = new Map<string, Record<string, unknown>>();
	for (const [entry, value] of Object.entries(parts)) {
		const end = entry.indexOf(' ');
		const key = entry.slice(0, end);
		const block = blocks.get(key) ?? {};
		if (value !== undefined) {
			block[entry.slice(end + 1)] = value;
		}
		blocks.set(key, block);
	}
	return blocks;
}

/** Words that move from the end of one text to the end of another one. */
interface Move {
	readonly source: string;
	readonly target: string;
	readonly pieces: readonly string[];
	/** How many of the source's pieces stay. */
	readonly kept: number;
}

/** By "block part", texts as they were and as they are. */
type TextChanges = Map<string, readonly [from: string, to: string]>;

interface TextChange {
	readonly entry: string;
	readonly was: readonly string[];
	readonly now: readonly string[];
}

function findMove(
	{ entry, was, now }: TextChange,
	changes: readonly TextChange[],
): Move | undefined {
	const start = sameStart(was, now);
	const left = sameEnd(was, now);
	let best: Move | undefined;
	for (const target of changes) {
		const end = sameEnd(was, target.now);
		const kept = was.length - end;
		if (
			end > left &&
			end > sameEnd(target.was, target.now) &&
			kept < (best?.kept ?? was.length) &&
			was.slice(start, kept).every(isMarkup)
		) {
			best = { source: entry, target: target.entry, pieces: was, kept };
		}
	}
	return best;
}

/** Finds the words that have moved. Those of a text leave before others come to it. */
function findMoves(texts: TextChanges): Move[] {
	const changes = [...texts].map(([entry, [from, to]]) => ({
		entry,
		was: toPieces(from),
		now: toPieces(to),
	}));
	const left = changes.flatMap((change) => findMove(change, changes) ?? []);
	const moves: Move[] = [];
	for (;;) {
		const next = left.findIndex(({ target }) => !left.some(({ source }) => source === target));
		if (next < 0) {
			return moves;
		}
		moves.push(...left.splice(next, 1));
	}
}

const namesOf = (from: Parts = {}, to: Parts = {}): string[] => [
	...new Set([...Object.keys(from), ...Object.keys(to)]),
];

function collectTexts(changes: readonly PartsChange[]): TextChanges {
	const texts: TextChanges = new Map();
	for (const { key, from, to } of changes) {
		for (const part of namesOf(from, to).filter(isText)) {
			const [former = '', current = ''] = [from?.[part], to?.[part]] as (string | undefined)[];
			texts.set(`${key} ${part}`, [former, current]);
		}
	}
	return texts;
}

/** Words that one part shows, its `owner`, and that stand in the text of another one, or of the same. */
interface Words extends Stretch {
	readonly owner: string;
	readonly source: string;
	/** Sorts the words of one owner that stand in several texts. */
	readonly place: string;
}

const inOrder = ({ place }: Words, { place: other }: Words): number =>
	place === other ? 0 : place < other ? -1 : 1;

/** A list of blocks in a shared document. Each part of a block can be changed without the others. */
export class SharedList {
	constructor(
		private readonly document: SharedDocument,
		readonly name: string,
		/** The parts that the list began with. */
		readonly parts: ListParts = {},
	) {}

	has(key: string): boolean {
		return this.get(`${key} head`) !== undefined;
	}

	/** Omits the parts that the list began with: others have those. */
	omitFirst(parts: ListParts): ListParts {
		const isNew = ([entry, value]: [string, unknown]) => !dequal(value, this.parts[entry]);
		return Object.fromEntries(Object.entries(parts).filter(isNew));
	}

	/** All parts as they are now; of the texts, the `known` words alone where that is given. */
	read(known?: Known): ListParts {
		const entries = new Map([...Object.entries(this.parts), ...this.changed.entries()]);
		const words = new Map<string, string>();
		const prefix = `${this.name} `;
		const texts = [...this.document.share.keys()].filter((name) => name.startsWith(prefix));
		const stretches = texts.flatMap((name) => this.readText(name.slice(prefix.length), known));
		for (const { owner, pieces } of stretches.sort(inOrder)) {
			words.set(owner, (words.get(owner) ?? '') + pieces.join(''));
		}
		return Object.fromEntries(
			[...entries].map(([entry, initial]) => [entry, words.get(entry) ?? initial]),
		);
	}

	/**
	 * Makes changes that belong together. With `isLive` somebody is making them now, and may have moved words from one
	 * block to another. Without it, they are brought from another list.
	 */
	write(changes: readonly PartsChange[], isLive: boolean): void {
		for (const { key, from, to, isLost } of changes) {
			for (const part of namesOf(from, to)) {
				if (to && !isText(part) && (isLost || !dequal(from?.[part], to[part]))) {
					this.changed.set(`${key} ${part}`, to[part]);
				}
			}
			if (to) {
				this.changed.delete(`${key} gone`);
			} else {
				// Its words are deleted one by one: where somebody else is writing more, the block comes back.
				this.changed.set(`${key} gone`, true);
			}
		}
		const texts = collectTexts(changes);
		// The blocks to which words move are there by now.
		for (const move of isLive ? findMoves(texts) : []) {
			this.move(move, texts);
		}
		for (const [entry, [from, to]] of texts) {
			this.writeText(entry, from, to, isLive);
		}
	}

	/** Puts these blocks of one parent in order, and gives as few of them as possible a new place. */
	putInOrder(parent: string, keys: readonly string[]): void {
		const placeOf = (key: string) => this.get(`${key} place`) as Place | undefined;
		const present = keys.filter((key) => this.has(key));
		const there = present
			.filter((key) => placeOf(key)?.[0] === parent)
			.sort((one, other) => (placeOf(one)![1] < placeOf(other)![1] ? -1 : 1));
		const matches = match(there, present);
		const kept = new Set(there.filter((_, index) => matches[index]! >= 0));
		let before = '';
		for (const [index, key] of present.entries()) {
			if (kept.has(key)) {
				[, before] = placeOf(key)!;
				continue;
			}
			const next = present.find((other, at) => at > index && kept.has(other));
			before = placeBetween(before, next === undefined ? '' : placeOf(next)![1]);
			this.changed.set(`${key} place`, [parent, before] satisfies Place);
		}
	}

	/** The parts that were changed since the list began. */
	private get changed() {
		return this.document.getMap(`blocks ${this.name}`);
	}

	private get(entry: string): unknown {
		const { changed } = this;
		return changed.has(entry) ? changed.get(entry) : this.parts[entry];
	}

	/** The words in a part's own text; none while nobody has changed that. */
	private readText(source: string, known?: Known): Words[] {
		const name = `${this.name} ${source}`;
		if (!this.document.share.has(name)) {
			return [];
		}
		// Everybody knows the words that the text began with.
		const all = known && { ...known, [authorOf(`${name} ${this.parts[source]}`)]: Infinity };
		return readStretches(this.document.getText(name), all).map((stretch) => {
			const { owner = source, place = '' } = stretch.seam ?? {};
			return { ...stretch, source, owner, place };
		});
	}

	/** The parts in whose texts another one has words too. */
	private sourcesOf = (entry: string) => this.document.getMap(`words ${this.name} ${entry}`);

	private findWords(entry: string): Words[] {
		return [...new Set([entry, ...this.sourcesOf(entry).keys()])]
			.flatMap((source) => this.readText(source))
			.filter(({ owner }) => owner === entry)
			.sort(inOrder);
	}

	/** The words of a part, in a text to write in. Two people who begin that text at once write the same into it. */
	private open(entry: string, initial: string): Words[] {
		const words = this.findWords(entry);
		if (words.length > 0) {
			return words;
		}
		const name = `${this.name} ${entry}`;
		const text = this.document.getText(name);
		writeAlike(this.document, `${name} ${initial}`, () => fillText(text, initial));
		return this.readText(entry);
	}

	private move({ source, target, pieces, kept }: Move, texts: TextChanges): void {
		const [initial, initialTarget] = [source, target].map((entry) => this.get(entry));
		if (initial === undefined) {
			return;
		}
		const former = initialTarget === undefined ? [] : this.open(target, initialTarget as string);
		let place = former.at(-1)?.place ?? '';
		handOver(this.open(source, initial as string), pieces, kept, (words) => {
			place = placeBetween(place, '');
			this.sourcesOf(target).set(words.source, true);
			return { owner: target, place };
		});
		const [before, after] = texts.get(target)!;
		texts.set(target, [before + pieces.slice(kept).join(''), after]);
		texts.set(source, [pieces.slice(0, kept).join(''), texts.get(source)![1]]);
	}

	private writeText(entry: string, from: string, to: string, isLive: boolean): void {
		const initial = this.get(entry) as string | undefined;
		if (initial !== undefined && from === to) {
			return;
		}
		let known = from;
		if (initial === undefined) {
			// The words go into the text alone: two people can bring the same block from another list, each with their own.
			this.changed.set(entry, '');
			// Brought word by word, a new text would take much more room.
			if (!isLive) known ||= to;
		}
		const words = this.open(entry, initial ?? known);
		if (isLive) {
			editText(words, known, to);
			return;
		}
		const names = new Map(words.map(({ text, source }) => [text, `${this.name} ${source}`]));
		editText(words, known, to, (text, ...added) =>
			insertAlike(this.document, names.get(text)!, text, ...added),
		);
	}
}
