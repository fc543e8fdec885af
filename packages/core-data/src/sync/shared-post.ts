import { type Block, parse } from '@veltrane/blocks';
import { dequal } from 'dequal/lite';
import { writeContent } from '../post-content/edit-blocks';
import { findChanges, listOrders } from './block-changes';
import { type Parts, isText, partsOf, toBlock } from './block-parts';
import { mapValues } from '../state/same-or-changed';
import { placeAt } from './places';
import { indexById, pairUp, withIds } from './same-blocks';
import { digest } from './same-hand';
import { type PartsChange, type Place, SharedList } from './shared-list';
import type { SharedDocument } from './shared-text';

/** What people write in a post: its blocks as this editor shows them, and by field its other texts. */
interface Writing {
	readonly blocks: Block[];
	readonly words: Readonly<Record<string, string>>;
}

/** A post as the site has it. */
export interface SiteVersion extends Writing {
	/** When it was saved, in a form that sorts. */
	readonly time: string;
	readonly text: string;
}

/** Of the versions of a post that a document knows, the one with the greatest name is what the site has. */
interface Version {
	/** The list of blocks that it was saved from, or that began with it. */
	readonly list: string;
	readonly text: string;
	/** How editors write it, where the site has another text of it: one that it has changed, or of earlier versions. */
	readonly sent?: string;
	readonly words?: Writing['words'];
	/** Where others had saved before, who couldn't be reached: when, and what the list had without theirs. */
	readonly apart?: {
		readonly since: string;
		readonly text: string;
		readonly words: Writing['words'];
	};
	/** The parts of the blocks that the list began with, by "block part". */
	readonly parts?: Readonly<Record<string, unknown>>;
}

/** The name of a version that was read from the site. */
const nameVersion = ({ time, text }: SiteVersion): string => `${time}|${digest(text).toString(36)}`;

const sameOrNew = (former: Block[] | undefined, blocks: Block[]): Block[] =>
	former?.length === blocks.length && blocks.every((block, index) => block === former[index])
		? former
		: blocks;

/** The post's own parts are its texts. */
const POST = 'post';

/** As sites store them. */
const trim = (words: Writing['words']) => mapValues(words, (text) => text.trim());

const toParts = (words: Writing['words']): Parts =>
	Object.fromEntries(Object.entries(words).map(([field, text]) => [`=${field}`, text]));

const toWords = (parts: Parts = {}): Writing['words'] =>
	Object.fromEntries(Object.entries(parts).map(([part, text]) => [part.slice(1), text as string]));

/** The parts that a list begins with. Their names are the same wherever it begins. */
function listParts({ blocks, words }: Writing, list: string): Record<string, unknown> {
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
 * A list begins with what the site has, and all who begin with that have the same list. Whoever began with
 * another version, as on a slow line, goes over to the list that was saved last, and takes along what they
 * have changed.
 */
export class SharedPost {
	/** The name in the list of each block here, where that is another one; and the way back. */
	private keys = new Map<string, string>();
	private ids = new Map<string, string>();
	private list: SharedList;
	/** What the document and this editor both had last. */
	private shown: Writing;
	/** What the list had before this editor changed it. */
	private base: Writing;

	constructor(
		private readonly document: SharedDocument,
		private site: SiteVersion,
	) {
		this.shown = this.base = site;
		this.list = new SharedList(document, '');
	}

	/** Nobody has changed what the site has. */
	get isEmpty(): boolean {
		return !this.latest;
	}

	/** The post as all have made it, with the ids of this editor. */
	read(): Writing {
		if (this.latest) {
			this.join(this.latest);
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
			if (!this.latest) {
				this.begin(this.site);
			}
			this.join(this.latest!);
			this.write({ ...from, blocks: this.recognize(from.blocks, to.blocks) }, to, true);
		});
		this.shown = to;
	}

	/** Whether the site has these blocks. */
	hasSaved(blocks: Block[]): boolean {
		if (!this.latest) return blocks === this.site.blocks;
		const { text, sent, apart } = this.latest;
		const written = writeContent({ blocks });
		return written === text || (written === sent && (!apart || this.isApart));
	}

	/** Learns what the site has: what was saved elsewhere becomes everybody's, beside what isn't saved yet. */
	receive(site: SiteVersion): void {
		const { latest } = this;
		if (!latest) {
			this.shown = this.base = this.site = site;
			return;
		}
		const isNews = !this.isKnown(site, latest) && nameVersion(site) > this.latestName;
		if (isNews || this.isApart) {
			this.read();
			this.begin(site, isNews ? nameVersion(site) : `${this.latestName}~`);
		}
	}

	/**
	 * What has to be saved so that nothing goes that was saved elsewhere without a word to anybody here: what the
	 * site has, with what was changed in the list since. The list stays as it is. Once its people can reach each
	 * other again, each letter comes by itself, and comes once.
	 */
	addTo(site: SiteVersion): Writing | undefined {
		const { latest } = this;
		if (!latest || (this.isKnown(site, latest) && !this.isApart)) {
			return undefined;
		}
		const mine = this.read();
		const { text, words = site.words } = latest.apart ?? latest;
		const blocks = parse(text);
		const base = { blocks: withIds(blocks, pairUp(blocks, mine.blocks)), words };
		const theirs = withIds(site.blocks, pairUp(site.blocks, base.blocks));
		const Scratch = this.document.constructor as new () => SharedDocument;
		const merged = new SharedPost(new Scratch(), { ...site, blocks: theirs });
		merged.change(mine, base);
		return merged.read();
	}

	/** By when somebody saved from this document: when somebody else had, whose words went along unseen. */
	private get saves() {
		return this.document.getMap<string>('saves');
	}

	/** Whether the site has words of people who haven't told of them yet. */
	private get isApart(): boolean {
		let since = this.latest?.apart?.since;
		while (since && this.saves.has(since)) {
			since = this.saves.get(since);
		}
		return Boolean(since);
	}

	private isKnown(site: SiteVersion, { text, sent, words }: Version): boolean {
		return [text, sent].includes(site.text) && (!words || dequal(trim(words), trim(site.words)));
	}

	/** Tells everybody what was saved from here; `sent` is the text that it was saved from. */
	save(site: SiteVersion, sent = writeContent(site), since?: string): void {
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
			const version = {
				list,
				text: site.text,
				words: site.words,
				...(sent !== text && { sent }),
				...(since && { apart: { since, text: sent, words: this.shown.words } }),
			};
			this.saves.set(site.time, since ?? '');
			// Sorts behind the name under which others may have begun with this text.
			this.versions.set(`${site.time}~`, version);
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

	private begin(site: SiteVersion, list = nameVersion(site)): void {
		const { text, words } = site;
		const sent = writeContent(site);
		const parts = listParts(site, list);
		this.versions.set(list, { list, text, words, parts, ...(sent !== text && { sent }) });
	}

	/** Goes over to the list that the site's version belongs to, with what was changed here in the last one. */
	private join({ list, text, sent, words }: Version): void {
		if (list === this.list.name) {
			return;
		}
		const isFirst = this.list.name === '';
		const { base, site } = this;
		const mine = isFirst ? this.shown : this.readList(this.shown);
		this.list = new SharedList(this.document, list, this.versions.get(list)?.parts);
		this.ids.clear();
		const names = [...indexById(mine.blocks, indexById(base.blocks)).keys()].map(
			(id) => [id, this.keyOf(id)] as const,
		);
		// What others have brought along from the last list has its name from there.
		const brought = names.filter(([, key]) => this.list.has(key));
		const { blocks } = this.readList({ blocks: [], words: {} });
		this.keys = new Map([...names, ...pairUp(base.blocks, blocks, new Map(brought))]);
		this.ids = new Map([...this.keys].map(([id, key]) => [key, id]));
		this.shown = this.readList(mine);
		if (!isFirst) {
			this.base = this.shown;
			this.document.transact(() => this.write(base, mine));
			return;
		}
		let known = base.blocks;
		if (site.text !== text && site.text !== sent) {
			// Somebody has kept it since an earlier visit, with words that aren't saved yet.
			known = parse(text);
			known = withIds(known, pairUp(known, this.shown.blocks));
		}
		this.base = { blocks: known, words: { ...site.words, ...words } };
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
		this.base = { ...this.base, blocks: withIds(this.base.blocks, pairs) };
		return withIds(former, pairs);
	}

	private readonly keyOf = (id: string): string => this.keys.get(id) ?? id;

	/** Puts the changes into the list; `isMoving` when somebody has just made them. */
	private write(from: Writing, to: Writing, isMoving = false): void {
		const { before, after, lists } = findChanges(from.blocks, to.blocks);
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
		this.list.write(changes, isMoving);
		for (const [parent, ids] of lists) {
			this.list.putInOrder(parent && this.keyOf(parent), ids.map(this.keyOf));
		}
	}

	/** What the list has; blocks of `former` that are still the same are the same objects. */
	private readList(former: Writing): Writing {
		const known = indexById(former.blocks);
		const found = this.list.read();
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
		return { blocks: sameOrNew(former.blocks, blocks), words };
	}
}
