import type { Block } from '@veltrane/blocks';
import { dequal } from 'dequal/lite';
import { findChanges, addOrders } from './block-changes';
import { type Parts, isText, partsOf, toBlock } from './block-parts';
import { hasFile, hasText, omitKnown } from './known-changes';
import { placeAt } from './places';
import { indexById, pairEqual, pairSimilar, withIds } from './same-blocks';
import { digest } from './same-hand';
import {
	type ListParts,
	POST,
	type PartsChange,
	type Place,
	type SharedList,
	groupByBlock,
} from './shared-list';

/** A post's texts by field. */
export type Texts = Readonly<Record<string, string>>;

/**
 * The content of a post: its blocks as this editor shows them, and its other texts by field, such as the
 * title.
 */
export interface Writing {
	readonly blocks: Block[];
	readonly words: Texts;
}

const sameOrNew = (former: Block[] | undefined, blocks: Block[]): Block[] =>
	former?.length === blocks.length && blocks.every((block, index) => block === former[index])
		? former
		: blocks;

const toParts = (words: Texts): Parts =>
	Object.fromEntries(Object.entries(words).map(([field, text]) => [`=${field}`, text]));

const toWords = (parts: Parts = {}): Texts =>
	Object.fromEntries(Object.entries(parts).map(([part, text]) => [part.slice(1), text as string]));

/** Whether `block` has a text that consists of the text of `one`, followed by the text of `other`. */
function isJoined(one: Block, other: Block, block: Block): boolean {
	const [first, second, joined] = [one, other, block].map(partsOf) as [Parts, Parts, Parts];
	const isWhole = (part: string) =>
		isText(part) && first[part] && joined[part] === `${first[part]}${second[part] ?? ''}`;
	return Object.keys(joined).some(isWhole);
}

/**
 * Returns the parts with which a list begins. The keys of the blocks depend only on the name of the list and
 * the order of the blocks. So if several editors begin the same list, all of them use the same keys.
 */
export function listParts({ blocks, words }: Writing, list: string): ListParts {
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
 * Converts between a shared list and the blocks that this editor shows. A block has a key in the list and an
 * id in the editor, which can differ.
 */
export class ShownList {
	/** The keys of blocks by their ids. If an id isn't in this map, the block's key is the same text. */
	private keys = new Map<string, string>();
	/** The reverse of `keys`: the ids of blocks by their keys. */
	private ids = new Map<string, string>();

	constructor(public list: SharedList) {}

	/**
	 * Returns the present content of the list. Blocks that haven't changed since `former` stay the same
	 * objects.
	 */
	read(former: Writing, list = this.list.read()): Writing {
		const known = indexById(former.blocks);
		const found = groupByBlock(list);
		const words = { ...former.words, ...toWords(found.get(POST)) };
		const inner = new Map<string, string[]>();
		for (const [key, { head, place }] of found) {
			if (!head || !place) {
				// A change of a block can arrive before the block itself. The block isn't shown until then.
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
		const inOrder = (one: string, other: string) => (placeOf(one) < placeOf(other) ? -1 : 1);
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
				.sort(inOrder)
				.flatMap(build);

		const blocks = buildAll('');
		// If two people move two blocks into each other at the same time, or somebody deletes the block around
		// another one, some blocks aren't inside the post any more. They are added at its end.
		for (const key of [...left].sort(inOrder)) {
			if (left.has(key)) blocks.push(...build(key));
		}
		return { blocks: sameOrNew(former.blocks, blocks), words };
	}

	/**
	 * Writes the changes from one version of the content to another into the list. If they come from another
	 * list, `there` contains what this list has had. Otherwise, the user has just made them.
	 */
	write(from: Writing, to: Writing, there?: ListParts): void {
		const isLive = !there;
		const blocks = isLive ? this.recognize(from.blocks, to.blocks) : from.blocks;
		const { before, after, orders } = findChanges(blocks, to.blocks);
		const areKeysNew = isLive && this.followJoined(before, after);
		const changes: PartsChange[] = [];
		for (const [id, block] of after) {
			const former = before.get(id);
			const key = this.keyOf(id);
			const isLost = former && !this.list.has(key);
			if (isLost && dequal(partsOf(former), partsOf(block))) {
				// The block was deleted elsewhere and hasn't changed here, so it stays deleted.
				continue;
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
		const left = there
			? omitKnown(changes, this.listParts(from), there, this.list.read())
			: changes;
		if (areKeysNew || left.some(({ isLost }) => isLost)) {
			addOrders(to.blocks, orders);
		}
		this.list.write(left, isLive);
		for (const [parent, ids] of orders) {
			this.list.putInOrder(parent && this.keyOf(parent), ids.map(this.keyOf));
		}
	}

	/**
	 * Moves to another list, and finds the blocks in it that this editor shows. `base` contains what the two
	 * lists have in common, and `there` what the next list has had.
	 */
	enter(next: SharedList, base: Writing, shown: Writing, there = next.parts): void {
		const names = [...indexById(shown.blocks, indexById(base.blocks)).keys()].map(
			(id) => [id, this.keyOf(id)] as const,
		);
		this.list = next;
		this.ids.clear();
		this.keys.clear();
		const { blocks } = this.read({ blocks: [], words: {} });
		const { blocks: former } = this.read({ blocks: [], words: {} }, there);
		// Blocks that other editors have brought from the previous list have the same keys in the next one.
		const brought = new Map(names.filter(([, key]) => next.has(key)));
		const known = pairEqual(base.blocks, blocks, brought);
		// The next list can contain even blocks that aren't in `base`, if their author has saved them
		// without a connection to the other editors. Others may have changed them there since.
		const same = pairEqual(shown.blocks, blocks, known);
		const left = indexById(shown.blocks);
		const kept = [...indexById(base.blocks).values()].filter(({ clientId }) => left.has(clientId));
		// Two pictures are two, even if the words below them are similar.
		const written = [...left.values()].filter((block) => {
			const parts = partsOf(block);
			return hasText(parts) && !hasFile(parts);
		});
		const similar = pairSimilar(written, former, pairSimilar(kept, blocks, same));
		// Blocks that were deleted here come last, as their words are going to be deleted there. So the other
		// block needs most words in common, or all of theirs.
		const least = (own: number, other: number) => Math.min(own * 2, Math.max(own, other));
		this.keys = new Map([...names, ...pairSimilar(base.blocks, blocks, similar, least)]);
		this.ids = new Map([...this.keys].map(([id, key]) => [key, id]));
	}

	/**
	 * Returns the former blocks. If the current blocks have new ids because they were parsed from HTML, the
	 * former blocks get the ids of those that they match, so that only real changes are found.
	 */
	private recognize(former: Block[], current: Block[]): Block[] {
		const ids = new Set(former.map(({ clientId }) => clientId));
		if (
			former.length === 0 ||
			current.length === 0 ||
			current.some(({ clientId }) => ids.has(clientId))
		) {
			return former;
		}
		const pairs = pairSimilar(former, current);
		for (const [formerId, id] of pairs) {
			this.tie(id, this.keyOf(formerId));
		}
		return withIds(former, pairs);
	}

	/**
	 * Finds blocks whose text was joined to that of a removed block, with the words of the removed block
	 * first. Such a block continues with the key of the removed one. So these words stay in their shared
	 * text, together with what others are writing among them. Returns whether there is such a block.
	 */
	private followJoined(before: Map<string, Block>, after: ReadonlyMap<string, Block>): boolean {
		let isFound = false;
		const gone = [...before].filter(([id, { innerBlocks }]) => !after.has(id) && !innerBlocks[0]);
		for (const [id, block] of after) {
			const own = before.get(id);
			const first =
				own && !own.innerBlocks[0] && gone.find(([, each]) => isJoined(each, own, block));
			if (!first) continue;
			isFound = true;
			const [firstId, former] = first;
			const [key, firstKey] = [this.keyOf(id), this.keyOf(firstId)];
			for (const [name, is, was] of [
				[id, firstKey, former],
				[firstId, key, own],
			] as const) {
				this.tie(name, is);
				before.set(name, was);
			}
		}
		return isFound;
	}

	private tie(id: string, key: string): void {
		this.keys.set(id, key);
		this.ids.set(key, id);
	}

	private listParts({ blocks, words }: Writing): Map<string, Parts> {
		const parts = new Map([[POST, toParts(words)]]);
		indexById(blocks).forEach((block, id) => parts.set(this.keyOf(id), partsOf(block)));
		return parts;
	}

	private readonly keyOf = (id: string): string => this.keys.get(id) ?? id;

	private idOf(key: string): string {
		const known = this.ids.get(key);
		if (known !== undefined) return known;
		let id = key;
		while (this.keys.has(id)) {
			// This id belongs to a block that has another key in this list. The block with this key was
			// brought here by another editor, so it gets a longer id.
			id += '+';
		}
		if (id !== key) {
			this.tie(id, key);
		}
		return id;
	}
}
