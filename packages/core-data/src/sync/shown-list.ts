import type { Block } from '@veltrane/blocks';
import { dequal } from 'dequal/lite';
import { findChanges, addOrders } from './block-changes';
import { type Parts, isText, partsOf, toBlock } from './block-parts';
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

/** What people write in a post: its blocks as this editor shows them, and by field its other texts. */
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

/** Whether a text of `block` is that of `one` with that of `other` behind it. */
function isJoined(one: Block, other: Block, block: Block): boolean {
	const [first, second, joined] = [one, other, block].map(partsOf) as [Parts, Parts, Parts];
	const isWhole = (part: string) =>
		isText(part) && first[part] && joined[part] === `${first[part]}${second[part] ?? ''}`;
	return Object.keys(joined).some(isWhole);
}

/** The parts that a list begins with. Every editor that begins the same list names its blocks alike. */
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

/** A shared list as this editor shows it: the blocks have an id here, and a key in the list. */
export class ShownList {
	/** The keys of blocks by their ids, where the two differ. */
	private keys = new Map<string, string>();
	/** The ids of the same blocks by their keys. */
	private ids = new Map<string, string>();

	constructor(public list: SharedList) {}

	/** What the list has. Blocks that haven't changed since `former` are the same objects. */
	read(former: Writing, list = this.list.read()): Writing {
		const known = indexById(former.blocks);
		const found = groupByBlock(list);
		const words = { ...former.words, ...toWords(found.get(POST)) };
		const inner = new Map<string, string[]>();
		for (const [key, { head, place }] of found) {
			if (!head || !place) {
				// What somebody has written in a block can arrive before the block.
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

	/** Writes the changes into the list. With `isLive` somebody has just made them; else they come from another list. */
	write(from: Writing, to: Writing, isLive = false): void {
		const blocks = isLive ? this.recognize(from.blocks, to.blocks) : from.blocks;
		const { before, after, orders } = findChanges(blocks, to.blocks);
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
				addOrders(to.blocks, orders);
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
		for (const [parent, ids] of orders) {
			this.list.putInOrder(parent && this.keyOf(parent), ids.map(this.keyOf));
		}
	}

	/** Goes on in another list, and finds there the blocks that are `shown`. `base` is what that list has of them. */
	enter(next: SharedList, base: Writing, shown: Writing): void {
		const names = [...indexById(shown.blocks, indexById(base.blocks)).keys()].map(
			(id) => [id, this.keyOf(id)] as const,
		);
		this.list = next;
		this.ids.clear();
		this.keys.clear();
		const { blocks } = this.read({ blocks: [], words: {} });
		// Blocks that others have brought from the last list keep their keys.
		const brought = new Map(names.filter(([, key]) => next.has(key)));
		const known = pairEqual(base.blocks, blocks, brought);
		// Blocks that are new here can be in the next list all the same: their author may have saved them out of reach.
		const same = pairEqual(shown.blocks, blocks, known);
		this.keys = new Map([...names, ...pairSimilar(base.blocks, blocks, same)]);
		this.ids = new Map([...this.keys].map(([id, key]) => [key, id]));
	}

	/** The former blocks, with the ids of the current ones where those were read anew from HTML. */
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
	 * Where a block takes the words of the one before it in front of its own, it goes on with the key of that one. So the
	 * words in front stay where they are, and what somebody else writes among them too.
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
				this.tie(name, is);
				before.set(name, was);
			}
		}
	}

	private tie(id: string, key: string): void {
		this.keys.set(id, key);
		this.ids.set(key, id);
	}

	private readonly keyOf = (id: string): string => this.keys.get(id) ?? id;

	private idOf(key: string): string {
		const known = this.ids.get(key);
		if (known !== undefined) return known;
		let id = key;
		while (this.keys.has(id)) {
			// The block with this id has another key here, and somebody else has brought it under its former one.
			id += '+';
		}
		if (id !== key) {
			this.tie(id, key);
		}
		return id;
	}
}
