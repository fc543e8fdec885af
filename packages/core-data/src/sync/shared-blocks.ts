import { type Block, parse } from '@veltrane/blocks';
import { dequal } from 'dequal/lite';
import { writeContent } from '../post-content/edit-blocks';
import { type Parts, isText, partsOf, toBlock } from './block-parts';
import { match } from './matching';
import { placeAt, placeBetween } from './places';
import { digest, writeAlike } from './same-hand';
import { type SharedDocument, editText, fillText, readText } from './shared-text';

/** A post's text as the site has it, and its blocks as this editor shows them. */
export interface SiteVersion {
	/** When it was saved, in a form that sorts. */
	readonly time: string;
	readonly text: string;
	readonly blocks: Block[];
}

/** Of the versions of a post that a document knows, the one with the greatest name is what the site has. */
interface Version {
	/** The list of blocks that it was saved from, or that began with it. */
	readonly list: string;
	readonly text: string;
	/** What was sent, where the site has made another text of it. */
	readonly sent?: string;
	/** The parts of the blocks that the list began with, by "block part". */
	readonly parts?: Readonly<Record<string, unknown>>;
}

/** The name of a version that was read from the site. */
const nameVersion = ({ time, text }: SiteVersion): string => `${time}|${digest(text).toString(36)}`;

type Place = readonly [parent: string, place: string];

const indexById = (blocks: readonly Block[], index = new Map<string, Block>()) => {
	for (const block of blocks) {
		index.set(block.clientId, block);
		indexById(block.innerBlocks, index);
	}
	return index;
};

const sameOrNew = (former: Block[] | undefined, blocks: Block[]): Block[] =>
	former?.length === blocks.length && blocks.every((block, index) => block === former[index])
		? former
		: blocks;

const wordsOf = (block: Block): Set<string> => {
	const texts = Object.entries(partsOf(block)).filter(([part]) => isText(part));
	return new Set(
		texts
			.map(([, text]) => text)
			.join(' ')
			.match(/[\p{L}\p{N}]+/gu),
	);
};

/**
 * For the blocks of one list, by id, those of another one that they have become: the same ones, or else those
 * that have most of their words. What is known of them holds, and no two become one.
 */
function pairUp(
	some: readonly Block[],
	others: readonly Block[],
	known: ReadonlyMap<string, string> = new Map(),
): Map<string, string> {
	const taken = new Set(known.values());
	const was = [...indexById(some).values()].filter(({ clientId }) => !known.has(clientId));
	const now = [...indexById(others).values()].filter(({ clientId }) => !taken.has(clientId));
	const textOf = (block: Block) => JSON.stringify(partsOf(block));
	const matches = match(was.map(textOf), now.map(textOf));
	const left = new Set(now);
	const pairs = new Map(known);
	const pair = (block: Block, other: Block) => {
		pairs.set(block.clientId, other.clientId);
		left.delete(other);
	};
	was.forEach((block, index) => matches[index]! >= 0 && pair(block, now[matches[index]!]!));

	const byWord = new Map<string, Block[]>();
	for (const block of left) {
		for (const word of wordsOf(block)) {
			byWord.set(word, [...(byWord.get(word) ?? []), block]);
		}
	}
	for (const block of was.filter(({ clientId }) => !pairs.has(clientId))) {
		const words = wordsOf(block);
		const counts = new Map<Block, number>();
		for (const other of [...words].flatMap((word) => byWord.get(word) ?? [])) {
			if (left.has(other) && other.name === block.name) {
				counts.set(other, (counts.get(other) ?? 0) + 1);
			}
		}
		const [best] = [...counts].sort(([, one], [, another]) => another - one);
		if (best && best[1] * 2 >= words.size) {
			pair(block, best[0]);
		} else if (words.size === 0) {
			const other = [...left].find(({ name }) => name === block.name);
			if (other && wordsOf(other).size === 0) {
				pair(block, other);
			}
		}
	}
	return pairs;
}

const withIds = (blocks: readonly Block[], ids: ReadonlyMap<string, string>): Block[] =>
	blocks.map((block) => ({
		...block,
		clientId: ids.get(block.clientId) ?? block.clientId,
		innerBlocks: withIds(block.innerBlocks, ids),
	}));

/** What leads from one tree of blocks to another. */
interface Changes {
	/** Blocks that are others now, or no longer there, as they were. */
	readonly before: Map<string, Block>;
	/** Blocks that are others now, or new, as they are. */
	readonly after: Map<string, Block>;
	/** By the block that they stand in, the lists that have another order or other members. */
	readonly lists: Map<string, string[]>;
}

function findChanges(
	was: readonly Block[],
	now: readonly Block[],
	parent = '',
	changes: Changes = { before: new Map(), after: new Map(), lists: new Map() },
): Changes {
	let start = 0;
	while (start < was.length && was[start] === now[start]) {
		start++;
	}
	let [wasEnd, nowEnd] = [was.length, now.length];
	while (wasEnd > start && nowEnd > start && was[wasEnd - 1] === now[nowEnd - 1]) {
		wasEnd--;
		nowEnd--;
	}
	const [former, current] = [was.slice(start, wasEnd), now.slice(start, nowEnd)];
	const isSameList =
		former.length === current.length &&
		former.every(({ clientId }, index) => clientId === current[index]!.clientId);
	if (!isSameList && now.length > 0) {
		changes.lists.set(
			parent,
			now.map(({ clientId }) => clientId),
		);
	}
	const left = new Map(former.map((block) => [block.clientId, block]));
	for (const block of former) {
		changes.before.set(block.clientId, block);
	}
	for (const block of current) {
		const { clientId, innerBlocks } = block;
		changes.after.set(clientId, block);
		findChanges(left.get(clientId)?.innerBlocks ?? [], innerBlocks, clientId, changes);
		left.delete(clientId);
	}
	for (const { clientId, innerBlocks } of left.values()) {
		findChanges(innerBlocks, [], clientId, changes);
	}
	return changes;
}

/** The order of the blocks in each of the lists, by the block that they stand in. */
function listOrders(blocks: readonly Block[], lists: Map<string, string[]>, parent = ''): void {
	lists.set(
		parent,
		blocks.map(({ clientId }) => clientId),
	);
	blocks.forEach(({ clientId, innerBlocks }) => listOrders(innerBlocks, lists, clientId));
}

/** The parts of the blocks that a list begins with. Their names are the same wherever it begins. */
function listParts(blocks: readonly Block[], list: string): Record<string, unknown> {
	const parts: Record<string, unknown> = {};
	const prefix = digest(list).toString(36);
	let count = 0;
	const add = (block: Block, parent: string, index: number) => {
		const key = `${prefix}-${count++}`;
		parts[`${key} place`] = [parent, placeAt(index)] satisfies Place;
		for (const [part, value] of Object.entries(partsOf(block))) {
			parts[`${key} ${part}`] = value;
		}
		block.innerBlocks.forEach((inner, at) => add(inner, key, at));
	};
	blocks.forEach((block, index) => add(block, '', index));
	return parts;
}

/**
 * The blocks of a post that several people write in. A document has them in parts, each of which can change
 * without the others: so whoever writes, moves, splits, joins or deletes takes no word of anybody else's.
 *
 * A list begins with a text that the site has, and all who begin with that one have the same list. Whoever
 * began with another text, as on a slow line, goes over to the list that was saved last, and takes along what
 * they have changed.
 */
export class SharedBlocks {
	/** The name in the list of each block here, where that is another one; and the way back. */
	private keys = new Map<string, string>();
	private ids = new Map<string, string>();
	private list: string | undefined;
	/** What the document and this editor both had last. */
	private shown: Block[];
	/** What the list had before this editor changed it. */
	private base: Block[];

	constructor(
		private readonly document: SharedDocument,
		private site: SiteVersion,
	) {
		this.shown = this.base = site.blocks;
	}

	/** Nobody has changed the blocks that the site has. */
	get isEmpty(): boolean {
		return !this.latest;
	}

	/** The blocks as all have made them, with the ids of this editor. */
	read(): Block[] {
		if (this.latest) {
			this.join(this.latest);
			this.shown = this.readList(this.shown);
		}
		return this.shown;
	}

	/** Gives everybody what this editor has made of its blocks. */
	change(blocks: Block[], from = this.shown): void {
		this.document.transact(() => {
			if (!this.latest) {
				this.begin(this.site);
			}
			this.join(this.latest!);
			this.write(this.recognize(from, blocks), blocks);
		});
		this.shown = blocks;
	}

	/** Whether the site has these blocks. */
	isSaved(blocks: Block[]): boolean {
		const { text, sent } = this.latest ?? { text: this.site.text };
		const written = writeContent({ blocks });
		return written === text || written === sent;
	}

	/** Learns what the site has: what was saved elsewhere becomes everybody's, beside what isn't saved yet. */
	receive(site: SiteVersion): void {
		const { latest } = this;
		if (!latest) {
			this.site = site;
			this.shown = this.base = site.blocks;
		} else if (
			site.text !== latest.text &&
			site.text !== latest.sent &&
			nameVersion(site) > this.latestName
		) {
			this.read();
			this.begin(site);
		}
	}

	/** Tells everybody what was saved from here; `sent` is the text that it was saved from. */
	save(site: SiteVersion, sent?: string): void {
		const { list, text } = this.latest ?? {};
		if (list === undefined) {
			this.receive(site);
			return;
		}
		this.document.transact(() => {
			for (const [name, version] of this.versions.entries()) {
				// Others may still write in a list that began elsewhere.
				if (!version.parts) {
					this.versions.delete(name);
				}
			}
			// Sorts behind the name under which others may have begun with this text.
			this.versions.set(`${site.time}~`, { list, text: site.text, ...(sent !== text && { sent }) });
		});
	}

	private get versions() {
		return this.document.getMap<Version>('versions');
	}

	private get latestName(): string {
		const { versions } = this;
		// What was saved from a list can come before the list.
		const names = [...versions.keys()].filter((name) => versions.has(versions.get(name)!.list));
		return names.reduce((last, name) => (name > last ? name : last), '');
	}

	private get latest(): Version | undefined {
		return this.versions.get(this.latestName);
	}

	private begin(site: SiteVersion): void {
		const list = nameVersion(site);
		this.versions.set(list, { list, text: site.text, parts: listParts(site.blocks, list) });
	}

	/** Goes over to the list that the site's version belongs to, with what was changed here in the last one. */
	private join({ list, text, sent }: Version): void {
		if (list === this.list) {
			return;
		}
		const isFirst = this.list === undefined;
		const { base, site } = this;
		const mine = isFirst ? this.shown : this.readList(this.shown);
		this.list = list;
		this.ids.clear();
		const names = [...indexById(mine, indexById(base)).keys()].map(
			(id) => [id, this.keyOf(id)] as const,
		);
		// What others have brought along from the last list has its name from there.
		const brought = names.filter(([, key]) => this.get(`${key} head`) !== undefined);
		this.keys = new Map([...names, ...pairUp(base, this.readList([]), new Map(brought))]);
		this.ids = new Map([...this.keys].map(([id, key]) => [key, id]));
		this.shown = this.readList(mine);
		if (!isFirst) {
			this.base = this.shown;
			this.document.transact(() => this.write(base, mine));
		} else if (site.text !== text && site.text !== sent) {
			// Somebody has kept it since an earlier visit, with words that aren't saved yet.
			const blocks = parse(text);
			this.base = withIds(blocks, pairUp(blocks, this.shown));
		}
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
		this.base = withIds(this.base, pairs);
		return withIds(former, pairs);
	}

	private readonly keyOf = (id: string): string => this.keys.get(id) ?? id;

	/** What has changed of the list since it began. */
	private get changed() {
		return this.document.getMap(`blocks ${this.list}`);
	}

	private get(entry: string): unknown {
		const { changed } = this;
		return changed.has(entry) ? changed.get(entry) : this.versions.get(this.list!)?.parts?.[entry];
	}

	private write(from: readonly Block[], to: readonly Block[]): void {
		const { before, after, lists } = findChanges(from, to);
		for (const [id, block] of after) {
			const former = before.get(id);
			const key = this.keyOf(id);
			const isLost = former && this.get(`${key} head`) === undefined;
			if (isLost && dequal(partsOf(former), partsOf(block))) {
				// Others have deleted it, and nobody here has touched it.
				continue;
			}
			if (isLost) {
				listOrders(to, lists);
			}
			this.writeBlock(key, former && partsOf(former), partsOf(block), isLost);
		}
		for (const [id, block] of before) {
			if (!after.has(id)) {
				this.removeBlock(this.keyOf(id), partsOf(block));
			}
		}
		for (const [parent, ids] of lists) {
			this.putInOrder(parent && this.keyOf(parent), ids.map(this.keyOf));
		}
	}

	private writeBlock(key: string, former: Parts = {}, parts: Parts, isLost = false): void {
		for (const part of new Set([...Object.keys(former), ...Object.keys(parts)])) {
			const entry = `${key} ${part}`;
			if (isText(part)) {
				this.writeText(
					entry,
					former[part] as string | undefined,
					parts[part] as string | undefined,
				);
			} else if (isLost || !dequal(former[part], parts[part])) {
				this.changed.set(entry, parts[part]);
			}
		}
		this.changed.delete(`${key} gone`);
	}

	/** Takes out what is known of its texts: words that somebody else is writing there bring the block back. */
	private removeBlock(key: string, parts: Parts): void {
		if (this.get(`${key} head`) === undefined) {
			return;
		}
		this.changed.set(`${key} gone`, true);
		for (const part of Object.keys(parts).filter(isText)) {
			this.writeText(`${key} ${part}`, parts[part] as string, '');
		}
	}

	private writeText(entry: string, from = '', to = ''): void {
		const initial = this.get(entry) as string | undefined;
		if (initial !== undefined && from === to) {
			return;
		}
		const name = `${this.list} ${entry}`;
		const isShared = this.document.share.has(name);
		const text = this.document.getText(name);
		let known = from;
		if (initial === undefined) {
			// Not set to the words: two people can bring the same block from another list, each with their own.
			this.changed.set(entry, '');
			known ||= to;
		}
		if (!isShared) {
			const start = initial ?? known;
			writeAlike(this.document, `${name} ${start}`, () => fillText(text, start));
		}
		editText(text, known, to);
	}

	private readonly placeOf = (key: string) => this.get(`${key} place`) as Place | undefined;

	/** Gives new places to as few of these blocks as will do. */
	private putInOrder(parent: string, keys: readonly string[]): void {
		const present = keys.filter((key) => this.get(`${key} head`) !== undefined);
		const there = present
			.filter((key) => this.placeOf(key)?.[0] === parent)
			.sort((one, other) => (this.placeOf(one)![1] < this.placeOf(other)![1] ? -1 : 1));
		const matches = match(there, present);
		const kept = new Set(there.filter((_, index) => matches[index]! >= 0));
		let before = '';
		for (const [index, key] of present.entries()) {
			if (kept.has(key)) {
				[, before] = this.placeOf(key)!;
				continue;
			}
			const next = present.find((other, at) => at > index && kept.has(other));
			before = placeBetween(before, next === undefined ? '' : this.placeOf(next)![1]);
			this.changed.set(`${key} place`, [parent, before] satisfies Place);
		}
	}

	/** The list's blocks; those of `former` that are still the same are the same objects. */
	private readList(former: readonly Block[]): Block[] {
		const known = indexById(former);
		const found = this.readParts();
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
			const id = this.ids.get(key) ?? key;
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
		return sameOrNew(former as Block[], blocks);
	}

	/** By block, its parts as they are now, with its place and whether it is gone. */
	private readParts(): Map<string, Record<string, unknown>> {
		const found = new Map<string, Record<string, unknown>>();
		const began = Object.entries(this.versions.get(this.list!)?.parts ?? {});
		for (const [entry, initial] of [...began, ...this.changed.entries()]) {
			const end = entry.indexOf(' ');
			const [key, part] = [entry.slice(0, end), entry.slice(end + 1)];
			const name = `${this.list} ${entry}`;
			const isShared = isText(part) && this.document.share.has(name);
			const value = isShared ? readText(this.document.getText(name)) : initial;
			const parts = found.get(key) ?? {};
			if (value === undefined) {
				delete parts[part];
			} else {
				parts[part] = value;
			}
			found.set(key, parts);
		}
		return found;
	}
}
