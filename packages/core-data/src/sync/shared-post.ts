import type { Block } from '@veltrane/blocks';
import { dequal } from 'dequal/lite';
import { writeContent } from '../post-content/edit-blocks';
import { findChanges, listOrders } from './block-changes';
import { type Parts, isText, partsOf, toBlock } from './block-parts';
import { placeAt } from './places';
import { omitKeys } from '../state/same-or-changed';
import { indexById, pairSame, pairUp, withIds } from './same-blocks';
import { digest } from './same-hand';
import {
	type ListParts,
	type PartsChange,
	type Place,
	SharedList,
	groupByBlock,
} from './shared-list';
import { type Known, type SharedDocument, getKnown } from './shared-text';
import { POST, SiteVersions, type Texts, type Version, fieldOf } from './site-versions';

/** What people write in a post: its blocks as this editor shows them, and by field its other texts. */
interface Writing {
	readonly blocks: Block[];
	readonly words: Texts;
}

/** A post as the site has it. */
export interface SiteVersion extends Writing {
	/** When it was saved, in a form that sorts. */
	readonly time: string;
	readonly text: string;
}

const sameOrNew = (former: Block[] | undefined, blocks: Block[]): Block[] =>
	former?.length === blocks.length && blocks.every((block, index) => block === former[index])
		? former
		: blocks;

const textsOf = ({ words, text }: SiteVersion): Texts => ({ ...words, content: text });

const toParts = (words: Texts): Parts =>
	Object.fromEntries(Object.entries(words).map(([field, text]) => [`=${field}`, text]));

const toWords = (parts: Parts = {}): Texts =>
	Object.fromEntries(Object.entries(parts).map(([part, text]) => [part.slice(1), text as string]));

/** Whether a block has the words of one, and behind them those of another. */
function isJoined(one: Block, other: Block, block: Block): boolean {
	const [first, second, joined] = [one, other, block].map(partsOf) as [Parts, Parts, Parts];
	const isWhole = (part: string) =>
		isText(part) && first[part] && joined[part] === `${first[part]}${second[part] ?? ''}`;
	return Object.keys(joined).some(isWhole);
}

/** The parts that a list begins with. Their names are the same wherever it begins. */
function listParts({ blocks, words }: Writing, list: string): ListParts {
	const parts: Record<string, unknown> = {};
	const prefix = digest(list).toString(36);
	let count = 0;
	const put = (key: string, all: Parts) =>
		Object.entries(all).forEach(([part, value]) => (parts[`${key} ${part}`] = value));
	const add = (block: Block, parent: string, index: number) => {
		const key = `${prefix}-${count++}`;
		parts[`${key} place`] = [parent, placeAt(index)] satisfies Place;
		put(key, partsOf(block));
		block.innerBlocks.forEach((inner, at) => add(inner, key, at));
	};
	blocks.forEach((block, index) => add(block, '', index));
	put(POST, toParts(words));
	return parts;
}

/**
 * A post that several people write in. A document has it in parts, each of which can change without the
 * others: so whoever writes, moves, splits, joins or deletes takes no word of anybody else's.
 *
 * A list begins with what the site has, and all who begin with that have the same list. Where somebody has saved
 * without a word to those here, as from a phone or while a line was away, a new one begins with it. Everybody goes
 * to the list that the site's version belongs to, and brings along what the site hasn't got.
 */
export class SharedPost {
	/** The name in the list of each block here, where that is another one; and the way back. */
	private keys = new Map<string, string>();
	private ids = new Map<string, string>();
	private list: SharedList;
	private readonly versions: SiteVersions;
	/** What the document and this editor both had last. */
	private shown: Writing;
	/** What was sent to the site last. */
	private sent: Version | undefined;
	/** What was there when this page was opened: whoever wrote it may have closed theirs. */
	private readonly found: Known;

	constructor(
		private readonly document: SharedDocument,
		private site: SiteVersion,
	) {
		this.shown = site;
		this.list = new SharedList(document, '');
		this.versions = new SiteVersions(document);
		this.found = getKnown(document);
	}

	/** Nobody has changed what the site has. */
	get isEmpty(): boolean {
		return !this.versions.latest;
	}

	/** The post as all have made it, with the ids of this editor. */
	read(): Writing {
		if (!this.isEmpty) {
			this.join();
			this.shown = this.readList(this.shown);
		}
		return this.shown;
	}

	/** Gives everybody what this editor has made of the blocks, or of other texts. */
	change(
		{ blocks = this.shown.blocks, words }: Partial<Writing>,
		from: Writing = this.shown,
	): void {
		const to = { blocks, words: { ...this.shown.words, ...words } };
		if (blocks === from.blocks && dequal(to.words, from.words)) {
			return;
		}
		this.document.transact(() => {
			if (this.isEmpty) {
				this.begin(this.site);
			}
			this.join();
			this.write({ ...from, blocks: this.recognize(from.blocks, to.blocks) }, to, true);
		});
		this.shown = to;
	}

	/** Whether the site has these blocks. */
	hasSaved(blocks: Block[]): boolean {
		const { latest } = this.versions;
		if (!latest) return blocks === this.site.blocks;
		return [latest.texts.content, latest.stored.content].includes(writeContent({ blocks }));
	}

	/** Learns what the site has: what was saved elsewhere becomes everybody's, beside what isn't saved yet. */
	receive(site: SiteVersion): void {
		if (this.isEmpty) {
			this.shown = this.site = site;
		} else if (!this.versions.isKnown(site.time, textsOf(site))) {
			this.read();
			// At once: whoever hears of the list also hears what was brought along.
			this.document.transact(() => {
				this.begin(site);
				this.join();
				this.versions.forget();
			});
		}
	}

	/** What goes to the site, of these fields. Others hear of it first: they may find it there before the answer comes. */
	send(fields: readonly string[]): Texts {
		const { blocks, words } = this.read();
		const { latest } = this.versions;
		if (!latest) return {};
		const isSent = ([entry]: [string, unknown]) => fields.includes(fieldOf(entry));
		const all = { ...words, content: writeContent({ blocks }) };
		const texts = Object.fromEntries(
			Object.entries(all).filter(([field]) => fields.includes(field)),
		);
		this.sent = {
			list: latest.list,
			parts: this.list.omitFirst(
				Object.fromEntries([
					...Object.entries(latest.parts).filter((part) => !isSent(part)),
					...Object.entries(this.list.read()).filter(isSent),
				]),
			),
			texts: { ...latest.texts, ...texts },
			stored: omitKeys(latest.stored, fields),
		};
		this.versions.send(this.sent);
		return texts;
	}

	/** Notes that the site has what was sent, and as what it has `stored` that. */
	save(site: SiteVersion, stored: Texts): void {
		if (!this.sent) {
			this.receive(site);
			return;
		}
		const { sent, versions } = this;
		const changed = Object.entries(stored).filter(([field, text]) => text !== sent.texts[field]);
		this.sent = undefined;
		this.document.transact(() => {
			const all = { ...sent.stored, ...Object.fromEntries(changed) };
			versions.save(site.time, { ...sent, stored: all });
			versions.forget();
		});
	}

	private begin(site: SiteVersion): void {
		const texts = textsOf(site);
		const content = writeContent(site);
		const stored: Texts = content === site.text ? {} : { content: site.text };
		this.versions.begin(site.time, texts, (list) => ({
			parts: listParts(site, list),
			texts: { ...texts, content },
			stored,
		}));
	}

	/** Goes to the list that the site's version belongs to, on the way that others have gone before. */
	private join(): void {
		const { versions } = this;
		const { list } = versions.latest!;
		while (this.list.name !== list) {
			const next = versions.getFirst(versions.findNext(this.list.name, list))!;
			this.moveTo(new SharedList(this.document, next.list, next.parts));
		}
	}

	/** Writes into another list what that hasn't got of this one, and goes on there. */
	private moveTo(next: SharedList): void {
		const { list: former, shown, versions } = this;
		if (former.name === '') {
			this.enter(next, shown, shown);
			return;
		}
		const move = versions.getMove(former.name, next.name);
		// All who follow bring their own words alone: the others' would stand there several times.
		const known = getKnown(this.document, move && [move.known, this.found]);
		const parts = former.read(move && known);
		const all = this.readList(shown);
		const mine = this.readList(all, parts);
		const base = this.readList(mine, versions.findCommon(former, next.name));
		const there = Object.keys(next.omitFirst(next.read()));
		this.document.transact(() => {
			this.enter(next, base, all);
			this.write(base, mine);
			versions.addMove({
				from: former.name,
				to: next.name,
				parts: former.omitFirst(parts),
				known,
				arrived: move?.arrived ?? omitKeys(next.omitFirst(next.read()), there),
			});
		});
	}

	/** Finds the blocks that are shown in another list; `base` is what that has of them. */
	private enter(next: SharedList, base: Writing, mine: Writing): void {
		const names = [...indexById(mine.blocks, indexById(base.blocks)).keys()].map(
			(id) => [id, this.keyOf(id)] as const,
		);
		this.list = next;
		this.ids.clear();
		this.keys.clear();
		const { blocks } = this.readList({ blocks: [], words: {} });
		// What others have brought along from the last list has its name from there.
		const brought = new Map(names.filter(([, key]) => next.has(key)));
		const known = pairSame(base.blocks, blocks, brought);
		// The site can have what is new here from elsewhere, and not be known to.
		const same = pairSame(mine.blocks, blocks, known);
		this.keys = new Map([...names, ...pairUp(base.blocks, blocks, same)]);
		this.ids = new Map([...this.keys].map(([id, key]) => [key, id]));
		this.shown = this.readList(mine);
	}

	/** The former blocks, with new ids when the current ones have been read from a text anew. */
	private recognize(former: Block[], current: Block[]): Block[] {
		const ids = new Set(former.map(({ clientId }) => clientId));
		if (
			former.length === 0 ||
			current.length === 0 ||
			current.some(({ clientId }) => ids.has(clientId))
		) {
			return former;
		}
		const pairs = pairUp(former, current);
		for (const [formerId, id] of pairs) {
			const key = this.keyOf(formerId);
			this.keys.set(id, key);
			this.ids.set(key, id);
		}
		return withIds(former, pairs);
	}

	/**
	 * A block that takes the words of the one before it in front of its own goes on as that one, whose words stay where
	 * they are: somebody else may be writing there.
	 */
	private followJoined(before: Map<string, Block>, after: ReadonlyMap<string, Block>): void {
		const gone = [...before].filter(([id, { innerBlocks }]) => !after.has(id) && !innerBlocks[0]);
		for (const [id, block] of after) {
			const own = before.get(id);
			const first =
				own && !own.innerBlocks[0] && gone.find(([, each]) => isJoined(each, own, block));
			if (!first) continue;
			const [firstId, former] = first;
			const [key, firstKey] = [this.keyOf(id), this.keyOf(firstId)];
			for (const [name, is, was] of [
				[id, firstKey, former],
				[firstId, key, own],
			] as const) {
				this.keys.set(name, is);
				this.ids.set(is, name);
				before.set(name, was);
			}
		}
	}

	private readonly keyOf = (id: string): string => this.keys.get(id) ?? id;

	private idOf(key: string): string {
		const known = this.ids.get(key);
		if (known !== undefined) return known;
		let id = key;
		while (this.keys.has(id)) {
			// The block of that name has another one in this list, and somebody else has brought it along as well.
			id += '+';
		}
		if (id !== key) {
			this.keys.set(id, key);
			this.ids.set(key, id);
		}
		return id;
	}

	/** Puts the changes into the list; `isLive` when somebody has just made them. */
	private write(from: Writing, to: Writing, isLive = false): void {
		const { before, after, lists } = findChanges(from.blocks, to.blocks);
		if (isLive) this.followJoined(before, after);
		const changes: PartsChange[] = [];
		for (const [id, block] of after) {
			const former = before.get(id);
			const key = this.keyOf(id);
			const isLost = former && !this.list.has(key);
			if (isLost && dequal(partsOf(former), partsOf(block))) {
				// Others have deleted it, and nobody here has touched it.
				continue;
			}
			if (isLost) {
				listOrders(to.blocks, lists);
			}
			changes.push({ key, from: former && partsOf(former), to: partsOf(block), isLost });
		}
		for (const [id, block] of before) {
			const key = this.keyOf(id);
			if (!after.has(id) && this.list.has(key)) {
				changes.push({ key, from: partsOf(block) });
			}
		}
		const fields = Object.keys(to.words).filter((field) => from.words[field] !== to.words[field]);
		if (fields.length > 0) {
			const [former, current] = [from, to].map(({ words }) =>
				toParts(Object.fromEntries(fields.map((field) => [field, words[field]!]))),
			);
			changes.push({ key: POST, from: former, to: current });
		}
		this.list.write(changes, isLive);
		for (const [parent, ids] of lists) {
			this.list.putInOrder(parent && this.keyOf(parent), ids.map(this.keyOf));
		}
	}

	/** What the list has; blocks of `former` that are still the same are the same objects. */
	private readList(former: Writing, list = this.list.read()): Writing {
		const known = indexById(former.blocks);
		const found = groupByBlock(list);
		const words = { ...former.words, ...toWords(found.get(POST)) };
		const inner = new Map<string, string[]>();
		for (const [key, { head, place }] of found) {
			if (!head || !place) {
				// What somebody has written in a block can come before the block.
				found.delete(key);
				continue;
			}
			const [parent] = place as Place;
			const siblings = inner.get(parent);
			if (siblings) {
				siblings.push(key);
			} else {
				inner.set(parent, [key]);
			}
		}
		const placeOf = (key: string) => `${(found.get(key)!.place as Place)[1]} ${key}`;
		const left = new Set(found.keys());

		const build = (key: string): Block[] => {
			left.delete(key);
			const { place: _place, gone, ...parts } = found.get(key)!;
			const id = this.idOf(key);
			const block = known.get(id);
			const innerBlocks = sameOrNew(block?.innerBlocks, buildAll(key));
			const hasWords = Object.keys(parts).some((part) => isText(part) && parts[part] !== '');
			if (gone && !hasWords && innerBlocks.length === 0) {
				return [];
			}
			const isSame = block?.innerBlocks === innerBlocks && dequal(partsOf(block), parts);
			return [isSame ? block : toBlock(id, parts, innerBlocks, block)];
		};
		const buildAll = (parent: string): Block[] =>
			(inner.get(parent) ?? [])
				.filter((key) => left.has(key))
				.sort((one, other) => (placeOf(one) < placeOf(other) ? -1 : 1))
				.flatMap(build);

		const blocks = buildAll('');
		// Two people can have put two blocks into each other.
		for (const key of left) {
			blocks.push(...build(key));
		}
		return { blocks: sameOrNew(former.blocks, blocks), words };
	}
}
