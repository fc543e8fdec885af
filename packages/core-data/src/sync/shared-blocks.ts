import { type Block, parse } from '@veltrane/blocks';
import { dequal } from 'dequal/lite';
import { writeContent } from '../post-content/edit-blocks';
import { findChanges, listOrders } from './block-changes';
import { isText, partsOf, toBlock } from './block-parts';
import { placeAt } from './places';
import { indexById, pairUp, withIds } from './same-blocks';
import { digest } from './same-hand';
import { type PartsChange, type Place, SharedList } from './shared-list';
import type { SharedDocument } from './shared-text';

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

const sameOrNew = (former: Block[] | undefined, blocks: Block[]): Block[] =>
	former?.length === blocks.length && blocks.every((block, index) => block === former[index])
		? former
		: blocks;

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
	private list: SharedList;
	/** What the document and this editor both had last. */
	private shown: Block[];
	/** What the list had before this editor changed it. */
	private base: Block[];

	constructor(
		private readonly document: SharedDocument,
		private site: SiteVersion,
	) {
		this.shown = this.base = site.blocks;
		this.list = new SharedList(document, '');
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
			this.write(this.recognize(from, blocks), blocks, true);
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
		if (list === this.list.name) {
			return;
		}
		const isFirst = this.list.name === '';
		const { base, site } = this;
		const mine = isFirst ? this.shown : this.readList(this.shown);
		this.list = new SharedList(this.document, list, this.versions.get(list)?.parts);
		this.ids.clear();
		const names = [...indexById(mine, indexById(base)).keys()].map(
			(id) => [id, this.keyOf(id)] as const,
		);
		// What others have brought along from the last list has its name from there.
		const brought = names.filter(([, key]) => this.list.has(key));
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

	/** Puts the changes into the list; `isMoving` when somebody has just made them. */
	private write(from: readonly Block[], to: readonly Block[], isMoving = false): void {
		const { before, after, lists } = findChanges(from, to);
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
				listOrders(to, lists);
			}
			changes.push({ key, from: former && partsOf(former), to: partsOf(block), isLost });
		}
		for (const [id, block] of before) {
			const key = this.keyOf(id);
			if (!after.has(id) && this.list.has(key)) {
				changes.push({ key, from: partsOf(block) });
			}
		}
		this.list.write(changes, isMoving);
		for (const [parent, ids] of lists) {
			this.list.putInOrder(parent && this.keyOf(parent), ids.map(this.keyOf));
		}
	}

	/** The list's blocks; those of `former` that are still the same are the same objects. */
	private readList(former: readonly Block[]): Block[] {
		const known = indexById(former);
		const found = this.list.read();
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
}
