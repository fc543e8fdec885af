import { sameEnd, sameStart } from '@veltrane/rich-text';
import { dequal } from 'dequal/lite';
import { type Parts, isText } from './block-parts';
import { match } from './matching';
import { placeBetween } from './places';
import { authorOf, digest, writeAlike } from './same-hand';
import {
	type Known,
	type SharedDocument,
	type Stretch,
	editText,
	fillText,
	handOver,
	insertAlike,
	isMarkup,
	isWord,
	joinWords,
	readStretches,
	toPieces,
} from './shared-text';

/** The position of a block: the key of its parent, and a text by which the blocks of this parent are sorted. */
export type Place = readonly [parent: string, place: string];

/**
 * A change of one block. `from` contains the block's parts before the change, and is missing for a new block.
 * `to` contains them after the change, and is missing for a deleted block.
 */
export interface PartsChange {
	readonly key: string;
	readonly from?: Parts;
	readonly to?: Parts;
	/**
	 * Whether the block isn't new, but is missing in the list. Then all of its parts are written to the list,
	 * and not only the changed ones.
	 */
	readonly isLost?: boolean;
}

/**
 * The parts of all blocks in a list. Each name consists of the block's key, a space and the name of the part.
 * In addition to its `Parts`, each block has a part "place", and a part "gone" if it was deleted.
 */
export type ListParts = Readonly<Record<string, unknown>>;

/** The key under which a list contains the post's title and excerpt, as if they were the parts of a block. */
export const POST = 'post';

/** Whether the part with this name in `ListParts` is a text. */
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

/**
 * Words that somebody has moved from the end of one text to the end of another. `pieces` contains the whole
 * former text of the source.
 */
interface Move {
	readonly source: string;
	readonly target: string;
	readonly pieces: readonly string[];
	/** The number of `pieces` that stay in the source. The words after them have moved. */
	readonly kept: number;
}

/**
 * The number of words that count as moved if they are brought from another list. Texts that are brought
 * together can end with the same word or two by chance.
 */
const LEAST_MOVED = 3;

const countMoved = ({ pieces, kept }: Move): number =>
	joinWords(pieces.slice(kept)).filter(isWord).length;

/**
 * The text parts of changed blocks, each as it was and as it is now, by their names in `ListParts`. If words
 * have moved to a text, it was two texts.
 */
type TextChanges = Map<string, readonly [from: readonly string[], to: string]>;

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

/**
 * Finds the words that have moved from one text to another. If words have moved out of a text and others into
 * it, the words that leave come first in the result. If texts have changed places, as equal cells of a table
 * seem to do when a row is inserted, the shortest one counts as written anew.
 */
function findMoves(texts: TextChanges): Move[] {
	const changes = [...texts].map(([entry, [from, to]]) => ({
		entry,
		was: from.flatMap(toPieces),
		now: toPieces(to),
	}));
	const left = changes.flatMap((change) => findMove(change, changes) ?? []);
	const moves: Move[] = [];
	while (left.length > 0) {
		const next = left.findIndex(({ target }) => !left.some(({ source }) => source === target));
		if (next >= 0) {
			moves.push(...left.splice(next, 1));
		} else {
			const sizes = left.map(({ pieces, kept }) => pieces.length - kept);
			left.splice(sizes.indexOf(Math.min(...sizes)), 1);
		}
	}
	return moves;
}

const namesOf = (from: Parts = {}, to: Parts = {}): string[] => [
	...new Set([...Object.keys(from), ...Object.keys(to)]),
];

function collectTexts(changes: readonly PartsChange[]): TextChanges {
	const texts: TextChanges = new Map();
	for (const { key, from, to } of changes) {
		for (const part of namesOf(from, to).filter(isText)) {
			const [former = '', current = ''] = [from?.[part], to?.[part]] as (string | undefined)[];
			texts.set(`${key} ${part}`, [[former], current]);
		}
	}
	return texts;
}

/**
 * Words that are shown by the part `owner`. They are stored in the text of the part `source`, which is
 * another part if the words have moved since they were written.
 */
interface Words extends Stretch {
	readonly owner: string;
	readonly source: string;
	/** Determines the order of the words of one owner, as they can be stored in several texts. */
	readonly place: string;
}

const inOrder = ({ place }: Words, { place: other }: Words): number =>
	place === other ? 0 : place < other ? -1 : 1;

/** A list of blocks in a shared document. Each part of a block can be changed without affecting the others. */
export class SharedList {
	constructor(
		private readonly document: SharedDocument,
		readonly name: string,
		/** The parts with which the list began. */
		readonly parts: ListParts = {},
	) {}

	has(key: string): boolean {
		return this.get(`${key} head`) !== undefined;
	}

	/** Returns the given parts without those that haven't changed since the list began. */
	omitFirst(parts: ListParts): ListParts {
		const isNew = ([entry, value]: [string, unknown]) => !dequal(value, this.parts[entry]);
		return Object.fromEntries(Object.entries(parts).filter(isNew));
	}

	/** Returns all parts as they are now. If `known` is given, texts contain only the words that it covers. */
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
	 * Writes changes of several blocks to the list. `isLive` is true if the user has just made the changes.
	 * Otherwise, they are brought from another list.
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
				// The block is marked as deleted, and its words are deleted one by one below. If somebody
				// else is adding words to the block at the same time, it is shown again with these words.
				this.changed.set(`${key} gone`, true);
			}
		}
		const texts = collectTexts(changes);
		// Words can move to new blocks, so this comes after the loop that has added these to the list.
		for (const move of findMoves(texts)) {
			if (isLive || countMoved(move) >= LEAST_MOVED) this.move(move, texts, isLive);
		}
		for (const [entry, [from, to]] of texts) {
			this.writeText(entry, from, to, isLive);
		}
	}

	/**
	 * Puts the blocks with these keys in this order under their parent. As few of them as possible get a new
	 * place.
	 */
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

	/** The parts that were changed or added since the list began. */
	private get changed() {
		return this.document.getMap(`blocks ${this.name}`);
	}

	private get(entry: string): unknown {
		const { changed } = this;
		return changed.has(entry) ? changed.get(entry) : this.parts[entry];
	}

	/**
	 * Returns the words that are stored in a part's own text. There are none until somebody edits the part,
	 * as its initial text is only in `parts`.
	 */
	private readText(source: string, known?: Known): Words[] {
		const name = `${this.name} ${source}`;
		if (!this.document.share.has(name)) {
			return [];
		}
		// The words with which the text began always count as known, as every editor has them.
		const all = known && { ...known, [authorOf(`${name} ${this.parts[source]}`)]: Infinity };
		return readStretches(this.document.getText(name), all).map((stretch) => {
			const { owner = source, place = '' } = stretch.seam ?? {};
			return { ...stretch, source, owner, place };
		});
	}

	/**
	 * The names of the parts whose texts contain words that this part shows, because the words have moved
	 * here.
	 */
	private sourcesOf = (entry: string) => this.document.getMap(`words ${this.name} ${entry}`);

	private findWords(entry: string): Words[] {
		return [...new Set([entry, ...this.sourcesOf(entry).keys()])]
			.flatMap((source) => this.readText(source))
			.filter(({ owner }) => owner === entry)
			.sort(inOrder);
	}

	/**
	 * Returns the words of a part, together with the shared texts that contain them. If there is no such text
	 * yet, it is created with the words in `initial`. When two people do this at once, both make the same
	 * change, so the words aren't doubled.
	 */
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

	private move({ source, target, pieces, kept }: Move, texts: TextChanges, isLive: boolean): void {
		const [initial, initialTarget] = [source, target].map((entry) => this.get(entry));
		if (initial === undefined) {
			return;
		}
		// A new text has no words of its own, but others can have moved there just before.
		const former =
			initialTarget === undefined
				? this.findWords(target)
				: this.open(target, initialTarget as string);
		let place = former.at(-1)?.place ?? '';
		const name = (words: Words) => {
			// Everybody who brings these words from another list has to give them the same place.
			place = isLive
				? placeBetween(place, '')
				: `${place}${digest(`${this.name} ${words.source}`).toString(36)}i`;
			this.sourcesOf(target).set(words.source, true);
			return { owner: target, place };
		};
		handOver(this.open(source, initial as string), pieces, kept, name, isLive);
		const [before, after] = texts.get(target)!;
		texts.set(target, [[...before, pieces.slice(kept).join('')], after]);
		texts.set(source, [[pieces.slice(0, kept).join('')], texts.get(source)![1]]);
	}

	private writeText(entry: string, from: readonly string[], to: string, isLive: boolean): void {
		const initial = this.get(entry) as string | undefined;
		const former = from.join('');
		if (initial !== undefined && former === to) {
			return;
		}
		let known = from;
		if (initial === undefined) {
			// Two people can bring the same block from another list at the same time, each with other words.
			// So the part itself stays empty, and the words are written into its shared text, which keeps
			// those of both.
			this.changed.set(entry, '');
			// A text that is brought from another list begins with all of its words. If `editText` inserted
			// them one by one, they would take much more room in the document.
			if (!isLive && !former) known = [to];
		}
		const words = this.open(entry, initial ?? known.join(''));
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
