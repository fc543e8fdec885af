import { dequal } from 'dequal/lite';
import { omitKeys } from '../state/same-or-changed';
import { WORDS } from './same-blocks';
import { digest } from './same-hand';
import { type ListParts, type SharedList, hasWords } from './shared-list';
import type { Known, SharedDocument } from './shared-text';
import type { Texts } from './shown-list';

/** Texts by field, each as the names of its paragraphs: versions have most of those in common. */
type KeptTexts = Readonly<Record<string, readonly string[]>>;

/** What the site has, had or was sent. */
export interface Version {
	/** The list of blocks that it was sent from, or that began with it. */
	readonly list: string;
	/** As editors write them. */
	readonly texts: KeptTexts;
	/** Those that the site has otherwise: it changes texts, and has some of earlier versions. */
	readonly stored: KeptTexts;
}

/** What has gone from one list to another, with those who went there. */
interface Move {
	readonly from: string;
	readonly to: string;
	/** What they knew of the one list beside what it began with. */
	readonly parts: ListParts;
	readonly known: Known;
	/** What the first of them has changed in the other one: whoever comes back has all of that there. */
	readonly arrived: ListParts;
}

/** Nobody comes back from a list that so many others have followed on. */
const MOST_LISTS = 6;

/** Whoever has an older copy is taken to have deleted nothing. */
const MOST_VERSIONS = 50;

/** Whoever saves sooner than that after somebody else hasn't read theirs, and has deleted none of it. In milliseconds. */
const READING_TIME = 10_000;

/** Saves without an answer. */
const MOST_SENT = 3;

/** What stands between two paragraphs. */
const BREAK = '\n\n';

const timeOf = (name = ''): string => /^[^|~]*/.exec(name)![0];

/** By time; the same everywhere, also where several were saved at once. */
const inOrder = ([name, time]: [string, string], [otherName, otherTime]: [string, string]) =>
	(time === otherTime ? name < otherName : time < otherTime) ? -1 : 1;

/** The list alone names what it began with. */
const nameOf = ({ list, texts }: Version): string =>
	`${list} ${digest(JSON.stringify(texts)).toString(36)}`;

const mapFields = <From, To>(
	texts: Readonly<Record<string, From>>,
	change: (text: From, field: string) => To,
): Readonly<Record<string, To>> =>
	Object.fromEntries(Object.entries(texts).map(([field, text]) => [field, change(text, field)]));

/** How often each word stands in some paragraphs. */
function countWords(paragraphs: readonly string[], counts = new Map<string, number>(), by = 1) {
	for (const word of paragraphs
		.join(' ')
		.replace(/<[^>]*>/g, ' ')
		.match(WORDS) ?? []) {
		counts.set(word, (counts.get(word) ?? 0) + by);
	}
	return counts;
}

/** The text as if all words had never been there that another one lacks: nobody seems to have deleted them then. */
function keepWords(html: string, other: string): string {
	const known = countWords([other]);
	return html.replace(/<[^>]*>|\s?[^\s<]+/g, (piece) => {
		const words = piece[0] === '<' ? [] : [...countWords([piece]).keys()];
		return words.length === 0 || words.some((word) => known.has(word)) ? piece : '';
	});
}

/** The versions of a post that a document knows. */
export class SiteVersions {
	constructor(private readonly document: SharedDocument) {}

	/** Also those that are on their way to the site: others may find them there before the answer has come. */
	private get versions() {
		return this.document.getMap<Version>('kept versions');
	}

	/** When the site had each version, as texts that sort. */
	private get times() {
		return this.document.getMap<string>('kept times');
	}

	/** What each list began with. */
	private get lists() {
		return this.document.getMap<ListParts>('kept lists');
	}

	/** All paragraphs that a version has, by their names. */
	private get paragraphs() {
		return this.document.getMap<string>('kept paragraphs');
	}

	private get moves() {
		return this.document.getMap<Move>('moves between');
	}

	private keep(texts: Texts): KeptTexts {
		const { paragraphs } = this;
		return mapFields(texts, (text) =>
			text.split(BREAK).map((paragraph) => {
				const name = digest(paragraph).toString(36);
				if (!paragraphs.has(name)) paragraphs.set(name, paragraph);
				return name;
			}),
		);
	}

	private read(names: readonly string[]): string {
		const { paragraphs } = this;
		return names.map((name) => paragraphs.get(name) ?? '').join(BREAK);
	}

	/** Whether a version says this. Sites trim texts. */
	private isOf({ texts, stored }: Version, found: Texts): boolean {
		return Object.entries(found).every(([field, text]) =>
			[texts[field], stored[field]].some(
				(known) => known && this.read(known).trim() === text.trim(),
			),
		);
	}

	getMove(from: string, to: string): Move | undefined {
		return this.moves.get(`${from} ${to}`);
	}

	addMove(move: Move): void {
		this.moves.set(`${move.from} ${move.to}`, move);
	}

	/**
	 * The next list on the way to the last one: that which others have gone, if any have. It leads back from a list that was
	 * begun without having heard of them, unless somebody has saved from there since.
	 */
	findNext(list: string, last: string): string {
		const { versions, lists } = this;
		const saved = new Set(
			[...versions.entries()].map(([name, version]) => name !== version.list && version.list),
		);
		const moves = [...this.moves.values()].filter(
			({ from, to }) => lists.has(from) && lists.has(to),
		);
		const back = moves.filter(({ to }) => !saved.has(to));
		const ways = [...moves, ...back.map(({ from, to }) => ({ from: to, to: from }))];
		const onWay = new Set([last]);
		for (const next of onWay) {
			for (const { from } of ways.filter(({ to }) => to === next)) {
				if (from === list) return next;
				onWay.add(from);
			}
		}
		return last;
	}

	/** Those that the site had and the document still holds, in their order. */
	private get saved(): { time: string; version: Version }[] {
		const { versions } = this;
		return [...this.times.entries()]
			.sort(inOrder)
			.map(([name, time]) => ({ time, version: versions.get(name)! }))
			.filter(({ version }) => version);
	}

	/** The last one that the site had, with its time. */
	private get last() {
		return this.saved.findLast(({ version }) => this.lists.has(version.list));
	}

	/** Those of which nobody knows yet whether the site has them. */
	private get sent(): Version[] {
		const { versions, times, lists } = this;
		return [...versions.entries()].flatMap(([name, version]) =>
			!times.has(name) && lists.has(version.list) ? version : [],
		);
	}

	/** What the site has. */
	get latest(): Version | undefined {
		const last = this.last?.version;
		const texts = last && mapFields(last.texts, (names) => this.read(names));
		// Whoever began a list with what was on its way to the site hadn't heard of that.
		return texts && (this.sent.find((version) => this.isOf(version, texts)) ?? last);
	}

	/** Whether the site has this text. */
	hasLatest(content: string): boolean {
		const { latest } = this;
		return Boolean(latest && this.isOf(latest, { content }));
	}

	/** What a list began with. */
	getFirst(list: string): ListParts {
		return this.lists.get(list)!;
	}

	/** What another list has of this one, if somebody has gone from one of them to the other: all else is still to come there. */
	findCommon(list: SharedList, other: string): ListParts | undefined {
		const move = this.getMove(list.name, other);
		const known = move?.parts ?? this.getMove(other, list.name)?.arrived;
		// What was deleted since may only have moved: whoever did that brings it along.
		const left = move
			? Object.entries(list.read(move.known)).filter(([entry]) => hasWords(entry))
			: [];
		return known && { ...list.parts, ...known, ...Object.fromEntries(left) };
	}

	/** The list, and those that people have come to it from: it has all of theirs. Who goes back may have come too late. */
	private findFormer(list: string): ReadonlySet<string> {
		const former = new Set([list]);
		const moves = [...this.moves.values()].filter(({ from, to }) => from < to);
		for (const next of former) {
			moves.filter(({ to }) => to === next).forEach(({ from }) => former.add(from));
		}
		return former;
	}

	/**
	 * What two lists have in common between which nobody has gone yet: of each text that the later one began with, the version
	 * that is most like it, among those that the other one has gone on from. It was most likely written from that.
	 */
	findClosest(list: string, other: string): Texts {
		const [earlier, later] = [list, other].sort() as [string, string];
		const former = this.findFormer(earlier);
		const { saved } = this;
		const sent = this.sent.map((version) => ({ time: '', version }));
		const versions = [...saved, ...sent].filter(({ version }) => former.has(version.list));
		const time = Date.parse(timeOf(later));
		const found = Object.entries(this.versions.get(later)!.texts).flatMap(([field, names]) => {
			const known = versions.filter(({ version }) => version.texts[field]);
			const distances = known.map(({ version }) => this.compare(version.texts[field]!, names));
			const least = Math.min(...distances);
			const alike = known.filter((_, index) => distances[index] === least);
			const [closest] = alike;
			if (!closest) return [];
			const text = this.read(closest.version.texts[field]!);
			const isOnly = alike.every(({ version }) =>
				dequal(version.texts[field], closest.version.texts[field]),
			);
			// Others that came before it may have been forgotten.
			const isSure = isOnly && saved.indexOf(closest) > saved.length - MOST_VERSIONS;
			const isRead = !(time - Date.parse(timeOf(closest.time)) < READING_TIME);
			const isHeard = isSure && (isRead || closest === known[0]);
			return [[field, isHeard ? text : keepWords(text, this.read(names))]];
		});
		return Object.fromEntries(found) as Texts;
	}

	/** How many words stand in one of two texts alone; where those are as many, paragraphs that were split tell. */
	private compare(some: readonly string[], others: readonly string[]): number {
		const { paragraphs } = this;
		const omit = (names: readonly string[], known: ReadonlySet<string>) =>
			names.flatMap((name) => (known.has(name) ? [] : (paragraphs.get(name) ?? [])));
		const own = omit(some, new Set(others));
		const theirs = omit(others, new Set(some));
		const counts = countWords(theirs, countWords(own), -1).values();
		const words = [...counts].reduce((sum, count) => sum + Math.abs(count), 0);
		return words + (own.length + theirs.length) / 2 ** 20;
	}

	/** Whether the site has nothing that those here haven't heard of. */
	isKnown(time: string, texts: Texts): boolean {
		const { last } = this;
		if (last && (time < timeOf(last.time) || this.isOf(last.version, texts))) {
			return true;
		}
		const version = this.sent.find((each) => this.isOf(each, texts));
		if (version) this.date(nameOf(version), `${time}~`);
		return Boolean(version);
	}

	/** A new list, which has the same name wherever it begins with this. */
	begin(time: string, found: Texts, texts: Texts, create: (list: string) => ListParts): void {
		const list = this.follow(`${time}|${digest(JSON.stringify(found)).toString(36)}`);
		const stored = Object.entries(found).filter(([field, text]) => text !== texts[field]);
		this.lists.set(list, create(list));
		this.versions.set(list, {
			list,
			texts: this.keep(texts),
			stored: this.keep(Object.fromEntries(stored)),
		});
		this.times.set(list, list);
	}

	/** Notes what goes to the site now; all other texts stay there as they are. */
	send(texts: Texts): Version {
		const { list, ...latest } = this.latest!;
		// At once: others let go of paragraphs that no version has.
		return this.document.transact(() => {
			const version = {
				list,
				texts: { ...latest.texts, ...this.keep(texts) },
				stored: omitKeys(latest.stored, Object.keys(texts)),
			};
			this.put(version);
			return version;
		});
	}

	/** Notes that the site has what was sent, and what it has `stored` otherwise. */
	save(time: string, version: Version, stored: Texts): void {
		this.put({ ...version, stored: { ...version.stored, ...this.keep(stored) } });
		this.date(nameOf(version), `${time}~`);
	}

	private put(version: Version): void {
		const name = nameOf(version);
		// Others get all of it each time.
		if (!dequal(this.versions.get(name), version)) this.versions.set(name, version);
	}

	private date(name: string, time: string): void {
		this.times.set(name, this.follow(time));
	}

	/**
	 * The time so that it sorts behind all others that aren't later: a site's clock may say the same of several, and an
	 * answer can come late.
	 */
	private follow(time: string): string {
		const { time: last = '' } = this.last ?? {};
		const isLast = time > last || timeOf(time) < timeOf(last);
		return isLast ? time : last + time.slice(timeOf(time).length);
	}

	/** Lets go of what nobody needs any more. */
	forget(): void {
		const { versions, times, lists, paragraphs, moves } = this;
		const saved = this.saved.map(({ version }) => version);
		const last = [...new Set(saved.toReversed().map(({ list }) => list))].slice(0, MOST_LISTS);
		const kept = new Set([
			...this.sent.slice(-MOST_SENT),
			...saved.slice(-MOST_VERSIONS),
			...last.map((list) => versions.get(list)),
		]);
		for (const [name, version] of versions.entries()) {
			if (kept.has(version)) continue;
			versions.delete(name);
			times.delete(name);
		}
		const named = new Set(
			[...versions.values()].flatMap(({ texts, stored }) =>
				[...Object.values(texts), ...Object.values(stored)].flat(),
			),
		);
		for (const name of [...paragraphs.keys()].filter((each) => !named.has(each))) {
			paragraphs.delete(name);
		}
		for (const name of [...lists.keys()].filter((each) => !last.includes(each))) {
			lists.delete(name);
		}
		const known = new Set([...versions.values()].map(({ list }) => list));
		for (const [name, { from, to }] of moves.entries()) {
			if (!known.has(from) || !known.has(to)) moves.delete(name);
		}
	}
}
