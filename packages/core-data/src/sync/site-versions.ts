import { dequal } from 'dequal/lite';
import { omitKeys } from '../state/same-or-changed';
import { KeptTexts, type NamedTexts, nameTexts, wordsIn } from './kept-texts';
import { digest } from './same-hand';
import { type ListParts, type SharedList, hasWords } from './shared-list';
import type { Known, SharedDocument } from './shared-text';
import type { Texts } from './shown-list';

/** The post's texts as the site has them, had them or was sent them. */
export interface Version {
	/** The list of blocks that was saved as these texts, or that began with them. */
	readonly list: string;
	/** The texts as editors write them. */
	readonly texts: NamedTexts;
	/** The texts that the site has in another form: it changes some, and has the markup of earlier editors in others. */
	readonly stored: NamedTexts;
}

/** A version as it was kept at first: its texts as a whole, and beside them what its list had. */
interface WholeVersion extends Pick<Version, 'list'> {
	readonly parts: ListParts;
	readonly texts: Texts;
	readonly stored: Texts;
}

/** What people have brought from one list of blocks to the next one. */
interface Move {
	readonly from: string;
	readonly to: string;
	/** What those who left `from` knew of it, beside what it began with. */
	readonly parts: ListParts;
	readonly known: Known;
	/** What the first of them wrote into `to`. Who goes back from there needn't bring it: `from` has it. */
	readonly arrived: ListParts;
}

/** The document forgets a list that so many others have followed: nobody comes back from it. */
const MOST_LISTS = 6;

/** The document keeps so many versions. Whoever saves an older copy is taken to have deleted nothing. */
const MOST_VERSIONS = 50;

/** The document keeps so many saves that got no answer. */
const MOST_SENT = 3;

/** In milliseconds. Whoever saves sooner after another save hasn't read that, and so has deleted nothing of it. */
const READING_TIME = 10_000;

/** Whether a version has these texts, in either form. */
const isOf = ({ texts, stored }: Version, found: NamedTexts): boolean =>
	Object.entries(found).every(([field, names]) =>
		[texts[field], stored[field]].some((known) => dequal(known, names)),
	);

/** The time at the beginning of a list's name, or of a save's time that `follow` has given. */
const timeOf = (name = ''): string => /^[^|~]*/.exec(name)![0];

/** Sorts versions by time, and those of one time by name, so that all editors have them in the same order. */
const inOrder = ([name, time]: [string, string], [otherName, otherTime]: [string, string]) =>
	(time === otherTime ? name < otherName : time < otherTime) ? -1 : 1;

/** A version that a list began with has the list's name instead. */
const nameOf = ({ list, texts }: Version): string =>
	`${list} ${digest(JSON.stringify(texts)).toString(36)}`;

/** The text without the words that another one lacks: whoever wrote that one then seems to have deleted none. */
function omitMissing(html: string, other: string): string {
	const there = new Set(wordsIn(other));
	return html.replace(/<[^>]*>|\s?[^\s<]+/g, (piece) => {
		const words = wordsIn(piece);
		return words.length === 0 || words.some((word) => there.has(word)) ? piece : '';
	});
}

/** What a document knows of the texts that the site has had. */
export class SiteVersions {
	private readonly texts: KeptTexts;

	constructor(private readonly document: SharedDocument) {
		this.texts = new KeptTexts(document);
	}

	/** The versions by name. Some are on their way to the site: others may find them there before the answer has come. */
	private get versions() {
		return this.document.getMap<Version>('kept versions');
	}

	/** When the site had each version, in a form that sorts. */
	private get times() {
		return this.document.getMap<string>('kept times');
	}

	/** What each list of blocks began with. */
	private get lists() {
		return this.document.getMap<ListParts>('kept lists');
	}

	private get moves() {
		return this.document.getMap<Move>('moves between');
	}

	/** Takes over what browsers have kept from when versions were whole: those lists have words that were never saved. */
	adopt(): void {
		const whole = this.document.getMap<WholeVersion>('site versions');
		const times = this.document.getMap<string>('site times');
		for (const [name, { list, parts, texts, stored }] of whole.entries()) {
			const version = { list, texts: this.texts.keep(texts), stored: this.texts.keep(stored) };
			const key = name === list ? list : nameOf(version);
			if (name === list) this.lists.set(list, parts);
			this.versions.set(key, version);
			if (times.has(name)) this.times.set(key, times.get(name)!);
			whole.delete(name);
		}
	}

	getMove(from: string, to: string): Move | undefined {
		return this.moves.get(`${from} ${to}`);
	}

	addMove(move: Move): void {
		this.moves.set(`${move.from} ${move.to}`, move);
	}

	/**
	 * The next list on the way to the last one: where others have gone, if any have. Their way leads back from a list
	 * whose author hadn't heard of them, unless somebody has saved from there since.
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

	/** The versions that the site has had, in their order. */
	private get saved(): { time: string; version: Version }[] {
		const { versions } = this;
		return [...this.times.entries()]
			.sort(inOrder)
			.map(([name, time]) => ({ time, version: versions.get(name)! }))
			.filter(({ version }) => version);
	}

	/** The last version that the site has had, with its time. */
	private get last() {
		return this.saved.findLast(({ version }) => this.lists.has(version.list));
	}

	/** The versions of which nobody knows yet whether the site has them. */
	private get sent(): Version[] {
		const { versions, times, lists } = this;
		return [...versions.entries()].flatMap(([name, version]) =>
			!times.has(name) && lists.has(version.list) ? version : [],
		);
	}

	/** Whether nobody has changed the post yet. */
	get isEmpty(): boolean {
		return !this.last;
	}

	/** The version that the site has. */
	get latest(): Version | undefined {
		const last = this.last?.version;
		// Whoever began a list with what was on its way to the site hadn't heard of that.
		return last && (this.sent.find((version) => isOf(version, last.texts)) ?? last);
	}

	/** Whether the site has this text. */
	hasLatest(content: string): boolean {
		const names = this.latest?.texts.content;
		return Boolean(names && this.texts.isText(names, content));
	}

	/** What a list began with. */
	getFirst(list: string): ListParts {
		return this.lists.get(list)!;
	}

	/** What another list has of this one, where somebody has gone from one of them to the other. */
	findBrought(list: SharedList, other: string): ListParts | undefined {
		const move = this.getMove(list.name, other);
		const known = move?.parts ?? this.getMove(other, list.name)?.arrived;
		// Words that were deleted since may only have moved: whoever moved them brings them along.
		const left = move
			? Object.entries(list.read(move.known)).filter(([entry]) => hasWords(entry))
			: [];
		return known && { ...list.parts, ...known, ...Object.fromEntries(left) };
	}

	/** The list and those from which people came to it: it has what they had. Who went back may have come too late. */
	private findFormer(list: string): ReadonlySet<string> {
		const former = new Set([list]);
		const moves = [...this.moves.values()].filter(({ from, to }) => from < to);
		for (const next of former) {
			moves.filter(({ to }) => to === next).forEach(({ from }) => former.add(from));
		}
		return former;
	}

	/**
	 * What two lists have in common between which nobody has gone yet: of each text that the later one began with, the
	 * version that is most like it. The text was most likely written from that.
	 */
	findClosest(list: string, other: string): Texts {
		const [earlier, later] = [list, other].sort() as [string, string];
		const former = this.findFormer(earlier);
		const { saved } = this;
		const all = [...saved, ...this.sent.map((version) => ({ time: '', version }))];
		const time = Date.parse(timeOf(later));
		const texts: Record<string, string> = {};
		for (const [field, names] of Object.entries(this.versions.get(later)?.texts ?? {})) {
			const known = all.filter(({ version }) => former.has(version.list) && version.texts[field]);
			const distances = known.map(({ version }) =>
				this.texts.compare(version.texts[field]!, names),
			);
			const least = Math.min(...distances);
			const [closest, ...others] = known.filter((_, index) => distances[index] === least);
			if (!closest) continue;
			const closestNames = closest.version.texts[field]!;
			const isOnly = others.every(({ version }) => dequal(version.texts[field], closestNames));
			// The document may have forgotten a closer one that came before it.
			const isSure = isOnly && all.indexOf(closest) > saved.length - MOST_VERSIONS;
			const isRead = !(time - Date.parse(timeOf(closest.time)) < READING_TIME);
			const isHeard = isSure && (isRead || closest === known[0]);
			const text = this.texts.read(closestNames);
			texts[field] = isHeard ? text : omitMissing(text, this.texts.read(names));
		}
		return texts;
	}

	/** Whether these texts, which the site has, are no news. Notes the save that they come from, if that has no answer. */
	isKnown(time: string, texts: Texts): boolean {
		const { last } = this;
		const names = nameTexts(texts);
		if (last && (time < timeOf(last.time) || isOf(last.version, names))) {
			return true;
		}
		const version = this.sent.find((each) => isOf(each, names));
		if (version) this.date(nameOf(version), `${time}~`);
		return Boolean(version);
	}

	/** Notes a new list that begins with what the site has. It has the same name wherever it begins with that. */
	begin(time: string, found: Texts, texts: Texts, create: (list: string) => ListParts): void {
		const list = this.follow(`${time}|${digest(JSON.stringify(found)).toString(36)}`);
		const stored = Object.entries(found).filter(([field, text]) => text !== texts[field]);
		this.lists.set(list, create(list));
		this.versions.set(list, {
			list,
			texts: this.texts.keep(texts),
			stored: this.texts.keep(Object.fromEntries(stored)),
		});
		this.times.set(list, list);
	}

	/** Notes what goes to the site now; all other texts stay there as they are. */
	send(texts: Texts): Version {
		const { list, ...latest } = this.latest!;
		// Sites trim texts.
		const trimmed = Object.entries(texts).map(([field, text]) => [field, text.trim()] as const);
		const stored = trimmed.filter(([field, text]) => text !== texts[field]);
		// In one step: others forget sections that no version has.
		return this.document.transact(() => {
			const version = {
				list,
				texts: { ...latest.texts, ...this.texts.keep(texts) },
				stored: {
					...omitKeys(latest.stored, Object.keys(texts)),
					...this.texts.keep(Object.fromEntries(stored)),
				},
			};
			this.put(version);
			return version;
		});
	}

	/** Notes that the site has a version that was sent; `stored` are the texts that it has changed. */
	save(time: string, version: Version, stored: Texts): void {
		this.put({ ...version, stored: { ...version.stored, ...this.texts.keep(stored) } });
		this.date(nameOf(version), `${time}~`);
	}

	private put(version: Version): void {
		const name = nameOf(version);
		// To set it again would send all of it to everybody again.
		if (!dequal(this.versions.get(name), version)) this.versions.set(name, version);
	}

	private date(name: string, time: string): void {
		this.times.set(name, this.follow(time));
	}

	/**
	 * The time, in a form that sorts behind all that aren't later: a site's clock may say the same of several saves, and
	 * an answer can come late.
	 */
	private follow(time: string): string {
		const { time: last = '' } = this.last ?? {};
		const isLast = time > last || timeOf(time) < timeOf(last);
		return isLast ? time : last + time.slice(timeOf(time).length);
	}

	/** Deletes what nobody needs any more. */
	forget(): void {
		const { versions, times, lists, moves } = this;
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
		const known = [...versions.values()];
		this.texts.keepOnly(known.flatMap(({ texts, stored }) => [texts, stored]));
		for (const name of lists.keys()) {
			if (!last.includes(name)) lists.delete(name);
		}
		const left = new Set(known.map(({ list }) => list));
		for (const [name, { from, to }] of moves.entries()) {
			if (!left.has(from) || !left.has(to)) moves.delete(name);
		}
	}
}
