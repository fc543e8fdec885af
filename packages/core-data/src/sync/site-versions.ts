import { dequal } from 'dequal/lite';
import { omitKeys } from '../state/same-or-changed';
import { KeptTexts, type NamedTexts, nameTexts } from './kept-texts';
import { wordsIn } from './same-blocks';
import { digest } from './same-hand';
import { type ListParts, type SharedList, hasWords } from './shared-list';
import type { Known, SharedDocument } from './shared-text';
import type { Texts } from './shown-list';

/** A version of the post's texts that the site has, or had, or was sent. */
export interface Version {
	/** The name of the list of blocks from which the texts were saved, or which began with them. */
	readonly list: string;
	/** The texts as editors write them. */
	readonly texts: NamedTexts;
	/**
	 * The texts that the site has in another form than `texts`. Sites change some texts when they store them,
	 * and a text may still have the markup of an earlier editor.
	 */
	readonly stored: NamedTexts;
}

/** Notes that an editor has moved from one list of blocks to another, and which changes it has brought along. */
interface Move {
	readonly from: string;
	readonly to: string;
	/** The parts of the list `from` that the editor knew, without those with which the list began. */
	readonly parts: ListParts;
	readonly known: Known;
	/**
	 * The parts that were written into the list `to` by the first editor that made this move. An editor that
	 * moves back to `from` needn't bring them, as `from` has them already.
	 */
	readonly arrived: ListParts;
}

/** The number of lists that a document keeps. No editor is expected to move on from an older one. */
const MOST_LISTS = 6;

/**
 * The number of versions that a document keeps. If somebody saves a copy of the post that is even older, the
 * words that it lacks don't count as deleted.
 */
const MOST_VERSIONS = 50;

/** The number of saves without an answer that a document keeps. */
const MOST_SENT = 3;

/**
 * The time that it takes at least to read a saved post, in milliseconds. If somebody else saves the post
 * sooner, they can't have read the words of the save before. So words that their text lacks don't count as
 * deleted.
 */
const READING_TIME = 10_000;

/** Whether a version has these texts, either as editors write them or as the site has stored them. */
const isOf = ({ texts, stored }: Version, found: NamedTexts): boolean =>
	Object.entries(found).every(([field, names]) =>
		[texts[field], stored[field]].some((known) => dequal(known, names)),
	);

/** Returns the time at the beginning of a list's name, or of a time that `follow` has returned. */
const timeOf = (name = ''): string => /^[^|~]*/.exec(name)![0];

/**
 * Sorts versions by time. Versions of the same time are sorted by name, so that all editors get the same
 * order.
 */
const inOrder = ([name, time]: [string, string], [otherName, otherTime]: [string, string]) =>
	(time === otherTime ? name < otherName : time < otherTime) ? -1 : 1;

/**
 * Returns the name under which a version is stored. Only the version with which a list began is stored under
 * the name of the list instead.
 */
const nameOf = ({ list, texts }: Version): string =>
	`${list} ${digest(JSON.stringify(texts)).toString(36)}`;

/** Returns the HTML without the words for which `isKept` is false, and without the punctuation beside them. */
const keepWords = (html: string, isKept: (word: string) => boolean): string =>
	html.replace(/<[^>]*>|\s?[^\s<]+/g, (piece) => {
		const words = wordsIn(piece);
		return words.length === 0 || words.some(isKept) ? piece : '';
	});

/**
 * The versions of a post's texts that a shared document contains, and the lists of blocks that belong to
 * them.
 */
export class SiteVersions {
	private readonly texts: KeptTexts;

	constructor(private readonly document: SharedDocument) {
		this.texts = new KeptTexts(document);
	}

	/**
	 * The versions by name. Some of them were sent to the site, but have no answer yet. They are shared even
	 * so, as other editors may find their texts on the site before the answer arrives.
	 */
	private get versions() {
		return this.document.getMap<Version>('kept versions');
	}

	/**
	 * The times at which the site stored the versions, by the versions' names. Each time is a text that can
	 * be sorted.
	 */
	private get times() {
		return this.document.getMap<string>('kept times');
	}

	/** The parts with which each list of blocks began, by the list's name. */
	private get lists() {
		return this.document.getMap<ListParts>('kept lists');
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
	 * Returns the next list on the way to the list `last`. If other editors have moved there, this editor
	 * takes the same way. A move can also be taken backwards, unless somebody has saved the post from the
	 * list to which it led. This is the way back from a list that was begun by an editor which hadn't heard
	 * of the others' changes yet.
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

	/** The versions that the site has or had, from the oldest to the latest. */
	private get saved(): { time: string; version: Version }[] {
		const { versions } = this;
		return [...this.times.entries()]
			.sort(inOrder)
			.map(([name, time]) => ({ time, version: versions.get(name)! }))
			.filter(({ version }) => version);
	}

	/** The latest version that the site has stored, with its time. */
	private get last() {
		return this.saved.findLast(({ version }) => this.lists.has(version.list));
	}

	/** The versions that were sent to the site, but may not have been stored there. */
	private get sent(): Version[] {
		const { versions, times, lists } = this;
		return [...versions.entries()].flatMap(([name, version]) =>
			!times.has(name) && lists.has(version.list) ? version : [],
		);
	}

	/** Whether nobody has edited the post yet, so that the document contains no version. */
	get isEmpty(): boolean {
		return !this.last;
	}

	/** The version that the site has. */
	get latest(): Version | undefined {
		const last = this.last?.version;
		// An editor may have begun a new list with texts that another editor had just sent, as it didn't have
		// the version that was sent yet. That version is used then, so that all editors stay in its list.
		return last && (this.sent.find((version) => isOf(version, last.texts)) ?? last);
	}

	/** Whether the site has this text as the post's content. */
	hasLatest(content: string): boolean {
		const names = this.latest?.texts.content;
		return Boolean(names && this.texts.isText(names, content));
	}

	/** Returns the parts with which a list began. */
	getFirst(list: string): ListParts {
		return this.lists.get(list)!;
	}

	/** Returns the parts with which a list began, together with those that editors have brought there. */
	getArrived(list: string): ListParts {
		const moves = [...this.moves.values()].filter(({ to }) => to === list);
		return Object.assign(
			{},
			this.getFirst(list),
			...moves.map(({ arrived }) => arrived),
		) as ListParts;
	}

	/**
	 * Returns the parts of a list that another list contains too, if an editor has moved from one of the
	 * lists to the other. Otherwise, returns undefined.
	 */
	findBrought(list: SharedList, other: string): ListParts | undefined {
		const move = this.getMove(list.name, other);
		const known = move?.parts ?? this.getMove(other, list.name)?.arrived;
		// Words that were deleted after the move are left out, so they aren't deleted in the other list. They
		// may only have moved to another block, and the editor that has moved them brings this change.
		const left = move
			? Object.entries(list.read(move.known)).filter(([entry]) => hasWords(entry))
			: [];
		return known && { ...list.parts, ...known, ...Object.fromEntries(left) };
	}

	/**
	 * Returns the list and all earlier ones from which editors have moved to it, each with the list that
	 * followed. Moves back to an earlier list don't count, as the changes may have arrived there too late.
	 */
	private findFormer(list: string): ReadonlyMap<string, string> {
		const former = new Map([[list, '']]);
		const moves = [...this.moves.values()].filter(({ from, to }) => from < to);
		for (const next of former.keys()) {
			moves.filter(({ to }) => to === next).forEach(({ from }) => former.set(from, next));
		}
		return former;
	}

	/**
	 * Returns what two lists have in common if no editor has moved between them yet. For each text with which
	 * the later list began, this is the most similar text among the earlier versions, as the new text was
	 * most likely written from that one.
	 */
	findClosest(list: string, other: string): Texts {
		const [earlier, later] = [list, other].sort() as [string, string];
		const former = this.findFormer(earlier);
		const { saved } = this;
		const all = [...saved, ...this.sent.map((version) => ({ time: '', version }))];
		const time = Date.parse(timeOf(later));
		const texts: Record<string, string> = {};
		for (const [field, names] of Object.entries(this.versions.get(later)?.texts ?? {})) {
			// Somebody may have gone on in a former list after others had moved on. What they saved there doesn't
			// count, as the earlier list may lack their words without anybody having deleted them.
			const known = all.filter(
				({ time: saved, version }) =>
					version.texts[field] &&
					(version.list === earlier || (saved && saved < (former.get(version.list) ?? ''))),
			);
			const knownNames = known.map(({ version }) => version.texts[field]!);
			const distances = this.texts.compare(names, knownNames);
			const least = Math.min(...distances);
			const closest = known[distances.indexOf(least)];
			if (!closest) continue;
			const closestNames = closest.version.texts[field]!;
			// If the closest version is one of the oldest, the document may have deleted a closer one before
			// it.
			const isSure = all.indexOf(closest) > saved.length - MOST_VERSIONS;
			const isRead = !(time - Date.parse(timeOf(closest.time)) < READING_TIME);
			const canDelete = isSure && (isRead || closest === known[0]);
			const [gone] = this.texts.findMissing(closestNames, [names]) as [ReadonlySet<string>];
			// The new text may also have been written from another version that is as close, or from one that
			// lacks only one of the words that the closest one and the new text have in common, as two people
			// may have corrected the same typing error. A word that such a version lacks was perhaps never
			// received by the author of the new text, so it doesn't count as deleted.
			const possible = this.texts
				.findMissing(closestNames, knownNames)
				.filter(
					(missing, index) =>
						distances[index] === least ||
						[...missing].filter((word) => !gone.has(word)).length <= 1,
				);
			texts[field] = keepWords(
				this.texts.read(closestNames),
				(word) => !gone.has(word) || (canDelete && possible.every((missing) => !missing.has(word))),
			);
		}
		return texts;
	}

	/**
	 * Whether the texts that the site has are known here, because an editor has sent them or because they are
	 * older than the latest version. If they belong to a save without an answer, the save is noted as stored.
	 */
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

	/**
	 * Adds a new list that begins with the texts on the site. The name of the list depends on these texts and
	 * their time, so all editors that begin it use the same name.
	 */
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

	/**
	 * Adds a version for texts that are sent to the site now. Fields that aren't sent have the same texts as
	 * in the latest version.
	 */
	send(texts: Texts): Version {
		const { list, ...latest } = this.latest!;
		// The site trims the texts that it stores.
		const trimmed = Object.entries(texts).map(([field, text]) => [field, text.trim()] as const);
		const stored = trimmed.filter(([field, text]) => text !== texts[field]);
		// This is one transaction, as other editors delete sections that don't belong to any version.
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

	/**
	 * Notes that the site has stored a version that was sent. `stored` contains the texts that the site has
	 * changed.
	 */
	save(time: string, version: Version, stored: Texts): void {
		this.put({ ...version, stored: { ...version.stored, ...this.texts.keep(stored) } });
		this.date(nameOf(version), `${time}~`);
	}

	private put(version: Version): void {
		const name = nameOf(version);
		// Even an unchanged value would be sent to all editors again, so it isn't set.
		if (!dequal(this.versions.get(name), version)) this.versions.set(name, version);
	}

	private date(name: string, time: string): void {
		this.times.set(name, this.follow(time));
	}

	/**
	 * Returns the time of a save as a text that can be sorted. The site can give several saves the same time,
	 * so the text is made longer until it sorts after the latest version. Only the time of a save whose
	 * answer has arrived late sorts before that.
	 */
	private follow(time: string): string {
		const { time: last = '' } = this.last ?? {};
		const isLast = time > last || timeOf(time) < timeOf(last);
		return isLast ? time : last + time.slice(timeOf(time).length);
	}

	/** Deletes the versions, texts, lists and moves that are no longer needed. */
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
