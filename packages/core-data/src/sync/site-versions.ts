import { dequal } from 'dequal/lite';
import { mapValues } from '../state/same-or-changed';
import { findWords } from './same-blocks';
import { digest } from './same-hand';
import type { ListParts } from './shared-list';
import type { Dated, Known, SharedDocument } from './shared-text';

/** A post's texts by field. */
export type Texts = Readonly<Record<string, string>>;

/** What the site has, had or was sent. */
export interface Version {
	/** The list of blocks that it was sent from, or that began with it. */
	readonly list: string;
	/** What that list had of it. */
	readonly parts: ListParts;
	/** As editors write them. */
	readonly texts: Texts;
	/** Those that the site has otherwise: it changes texts, and has some of earlier versions. */
	readonly stored: Texts;
}

/** Where those who left a list have brought what they knew of it. */
export interface Move {
	readonly to: string;
	readonly parts: ListParts;
	readonly known: Known;
}

/** Nobody comes back from a list that so many others have followed on. */
const MOST_LISTS = 6;

/** So many saves tell what somebody knew who has saved without having heard of the last one. */
const MOST_SAVES = 3;

const wordsOf = ({ texts }: Version): Set<string> =>
	findWords(
		Object.values(texts)
			.join(' ')
			.replace(/<[^>]*>/g, ' '),
	);

/** The parts as if these words had never been there, so that nobody seems to have deleted them. */
const withoutWords = (parts: ListParts, words: ReadonlySet<string>): ListParts =>
	mapValues(parts, (text) =>
		typeof text === 'string' && words.size > 0
			? text.replace(/<[^>]*>|\s?[\p{L}\p{N}]+/gu, (word) => (words.has(word.trim()) ? '' : word))
			: text,
	);

/** What was brought from a list, without what is missing there now: whoever has deleted it brings that along. */
export function findBrought({ parts }: Move, now: ListParts): ListParts {
	const [before, after] = [parts, now].map((all) => {
		const texts = Object.values(all).filter((value) => typeof value === 'string');
		return findWords(texts.join(' '));
	});
	return withoutWords(parts, new Set([...before!].filter((word) => !after!.has(word))));
}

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

	/** By the list that was left. */
	get moves() {
		return this.document.getMap<Move>('moves');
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
	private get sent(): Map<string, Version> {
		return new Map([...this.versions.entries()].filter(([name]) => !this.times.has(name)));
	}

	/** What the site has. */
	get latest(): Version | undefined {
		return this.saved.at(-1)?.version;
	}

	/** What a list began with. */
	getFirst(list: string): Version | undefined {
		return this.versions.get(list);
	}

	/**
	 * The last version of a list that was known to whoever saved another one. They may have deleted some of its new
	 * words. But who has only what was written before all the others hasn't heard of those.
	 */
	findCommon(list: string, other: string, dated: readonly Dated[]): ListParts | undefined {
		const there = wordsOf(this.saved.findLast(({ version }) => version.list === other)!.version);
		const all = [...this.saved.map(({ version }) => version), ...this.sent.values()];
		const versions = all.filter((version) => version.list === list);
		return versions.findLast((version, index) => {
			const former = wordsOf(versions[index - 1] ?? version);
			const news = [...wordsOf(version)].filter((word) => !former.has(word));
			const missing = new Set(news.filter((word) => !there.has(word)));
			if (missing.size === 0) return true;
			const found = dated.filter(([word]) => news.includes(word) && !missing.has(word));
			return (
				missing.size * 2 <= news.length &&
				dated.some(
					([word, author, count]) =>
						missing.has(word) && found.some(([, by, later]) => by === author && later > count),
				)
			);
		})?.parts;
	}

	/** Whether the site has nothing that those here haven't heard of. */
	isKnown(time: string, texts: Texts): boolean {
		const last = this.saved.at(-1);
		if (last && (time < timeOf(last.time) || isOf(last.version, texts))) {
			return true;
		}
		const [name] = [...this.sent].find(([, version]) => isOf(version, texts)) ?? [];
		if (name) this.date(name, `${time}~`);
		return Boolean(name);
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

	/** The time so that it sorts behind all others: a site's clock may say the same of several. */
	private follow(time: string): string {
		const { time: last = '' } = this.saved.at(-1) ?? {};
		return time > last ? time : last + time.slice(timeOf(time).length);
	}

	/** Lets go of what nobody needs any more. */
	forget(): void {
		const { versions, times, moves } = this;
		const lists = [...new Set(this.saved.toReversed().map(({ version }) => version.list))];
		const kept = new Set(
			lists.slice(0, MOST_LISTS).flatMap((list) => {
				const [first, ...saves] = this.saved.flatMap(({ version }) =>
					version.list === list ? version : [],
				);
				return [first, ...saves.slice(-MOST_SAVES)];
			}),
		);
		for (const [name, version] of versions.entries()) {
			if (kept.has(version)) continue;
			versions.delete(name);
			times.delete(name);
			if (name === version.list) moves.delete(name);
		}
	}
}
