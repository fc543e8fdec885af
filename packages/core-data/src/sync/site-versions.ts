import { dequal } from 'dequal/lite';
import { findUnheard, omitWords } from './heard-words';
import { findWords } from './same-blocks';
import { digest } from './same-hand';
import { type ListParts, type SharedList, fieldOf, hasWords } from './shared-list';
import { type Dated, type Known, type SharedDocument, dateWords } from './shared-text';
import type { Texts } from './shown-list';

/** What the site has, had or was sent. */
export interface Version {
	/** The list of blocks that it was sent from, or that began with it. */
	readonly list: string;
	/** What that list had of it beside what it began with; all of it where it begins. */
	readonly parts: ListParts;
	/** As editors write them. */
	readonly texts: Texts;
	/** Those that the site has otherwise: it changes texts, and has some of earlier versions. */
	readonly stored: Texts;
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

/** So many saves tell what somebody knew who has saved without having heard of the last one. */
const MOST_SAVES = 3;

const wordsOf = (text = ''): Set<string> => findWords(text.replace(/<[^>]*>/g, ' '));

const timeOf = (name = ''): string => /^[^|~]*/.exec(name)![0];

/** By time; the same everywhere, also where several were saved at once. */
const inOrder = ([name, time]: [string, string], [otherName, otherTime]: [string, string]) =>
	(time === otherTime ? name < otherName : time < otherTime) ? -1 : 1;

/** Whether a version says this. Sites trim texts. */
const isOf = ({ texts, stored }: Version, found: Texts): boolean =>
	Object.entries(found).every(([field, text]) =>
		[texts[field], stored[field]].some((known) => known?.trim() === text.trim()),
	);

/** The list alone names what it began with. */
const nameOf = ({ list, texts }: Version): string =>
	`${list} ${digest(JSON.stringify(texts)).toString(36)}`;

/** The versions of a post that a document knows. */
export class SiteVersions {
	constructor(private readonly document: SharedDocument) {}

	/** Also those that are on their way to the site: others may find them there before the answer has come. */
	private get versions() {
		return this.document.getMap<Version>('site versions');
	}

	/** When the site had each version, as texts that sort. */
	private get times() {
		return this.document.getMap<string>('site times');
	}

	private get moves() {
		return this.document.getMap<Move>('moves between');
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
		const { versions } = this;
		const saved = new Set(
			[...versions.entries()].map(([name, version]) => name !== version.list && version.list),
		);
		const moves = [...this.moves.values()].filter(
			({ from, to }) => versions.has(from) && versions.has(to),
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
			.filter(({ version }) => version && versions.has(version.list));
	}

	/** Those of which nobody knows yet whether the site has them. */
	private get sent(): Version[] {
		const { versions, times } = this;
		return [...versions.entries()].flatMap(([name, version]) =>
			!times.has(name) && versions.has(version.list) ? version : [],
		);
	}

	/** What the site has. */
	get latest(): Version | undefined {
		const last = this.saved.at(-1)?.version;
		// Whoever began a list with what was on its way to the site hadn't heard of that.
		return last && (this.sent.find((version) => isOf(version, last.texts)) ?? last);
	}

	/** What a list began with. */
	getFirst(list: string): Version | undefined {
		return this.versions.get(list);
	}

	/** What another list has of this one: all else is still to come there. */
	findCommon(list: SharedList, other: string): ListParts {
		const move = this.getMove(list.name, other);
		const known =
			move?.parts ?? this.getMove(other, list.name)?.arrived ?? this.findHeard(list, other);
		// What was deleted since may only have moved: whoever did that brings it along.
		const left = move
			? Object.entries(list.read(move.known)).filter(([entry]) => hasWords(entry))
			: [];
		return { ...list.parts, ...known, ...Object.fromEntries(left) };
	}

	/** When each word was written: in the first list that has it, as the next ones got it from whoever went there. */
	private dateWords(): Map<string, Dated> {
		const isOfList = (name: string) => this.versions.has(name.slice(0, name.indexOf(' ')));
		const names = [...this.document.share.keys()].filter(isOfList).sort();
		const dated = names.flatMap((name) => dateWords(this.document.getText(name)));
		return new Map(dated.reverse());
	}

	/** What those had of a list who saved another one. All else is still to come there. */
	private findHeard(list: SharedList, other: string): ListParts {
		const dates = this.dateWords();
		const { texts } = this.getFirst(other)!;
		const versions = [...this.saved.map(({ version }) => version), ...this.sent];
		const first = this.getFirst(list.name);
		const parts = Object.entries(texts).flatMap(([field, text]) => {
			const there = wordsOf(text);
			const own = new Set<string>();
			const elsewhere = new Set<string>();
			let known = list.parts;
			let most = 0;
			for (const version of versions) {
				const isOwn = version.list === list.name;
				const words = [...wordsOf(version.texts[field])];
				const common = words.filter((word) => there.has(word)).length;
				// What the list began with, they had from the site.
				if (isOwn && version !== first) {
					// What they can have from elsewhere doesn't tell that they know the version.
					const isTelling = (word: string) => !there.has(word) || !elsewhere.has(word);
					const news = words.filter((word) => !own.has(word) && isTelling(word));
					const unheard = findUnheard(news, there, dates);
					// Of two that were saved at once, either may have come last.
					if (unheard && common >= most) {
						known = omitWords({ ...list.parts, ...version.parts }, (word) => unheard.has(word));
						most = common;
					}
				}
				words.forEach((word) => (isOwn ? own : elsewhere).add(word));
			}
			return Object.entries(known).filter(([entry]) => fieldOf(entry) === field);
		});
		return Object.fromEntries(parts);
	}

	/** Whether the site has nothing that those here haven't heard of. */
	isKnown(time: string, texts: Texts): boolean {
		const last = this.saved.at(-1);
		if (last && (time < timeOf(last.time) || isOf(last.version, texts))) {
			return true;
		}
		const version = this.sent.find((each) => isOf(each, texts));
		if (version) this.date(nameOf(version), `${time}~`);
		return Boolean(version);
	}

	/** A new list, which has the same name wherever it begins with this. */
	begin(time: string, texts: Texts, create: (list: string) => Omit<Version, 'list'>): void {
		const list = this.follow(`${time}|${digest(JSON.stringify(texts)).toString(36)}`);
		this.versions.set(list, { list, ...create(list) });
		this.times.set(list, list);
	}

	send(version: Version): void {
		const name = nameOf(version);
		// Others get all of it each time.
		if (!dequal(this.versions.get(name), version)) this.versions.set(name, version);
	}

	/** Notes that the site has what was sent. */
	save(time: string, version: Version): void {
		this.send(version);
		this.date(nameOf(version), `${time}~`);
	}

	private date(name: string, time: string): void {
		this.times.set(name, this.follow(time));
	}

	/**
	 * The time so that it sorts behind all others that aren't later: a site's clock may say the same of several, and an
	 * answer can come late.
	 */
	private follow(time: string): string {
		const { time: last = '' } = this.saved.at(-1) ?? {};
		const isLast = time > last || timeOf(time) < timeOf(last);
		return isLast ? time : last + time.slice(timeOf(time).length);
	}

	/** Lets go of what nobody needs any more. */
	forget(): void {
		const { versions, times, moves } = this;
		const lists = [...new Set(this.saved.toReversed().map(({ version }) => version.list))];
		const kept = new Set([
			// Their answers are still to come, or got lost.
			...this.sent.slice(-MOST_SAVES),
			...lists.slice(0, MOST_LISTS).flatMap((list) => {
				const [first, ...saves] = this.saved.flatMap(({ version }) =>
					version.list === list ? version : [],
				);
				return [first, ...saves.slice(-MOST_SAVES)];
			}),
		]);
		for (const [name, version] of versions.entries()) {
			if (kept.has(version)) continue;
			versions.delete(name);
			times.delete(name);
		}
		for (const [name, { from, to }] of moves.entries()) {
			if (!versions.has(from) || !versions.has(to)) moves.delete(name);
		}
	}
}
