import type { Block } from '@veltrane/blocks';
import { dequal } from 'dequal/lite';
import { findChanges, listOrders } from './block-changes';
import { type Parts, isText, partsOf, toBlock } from './block-parts';
import { placeAt } from './places';
import { indexById, pairSame, pairUp, withIds } from './same-blocks';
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

/** Whether a block has the words of one, and behind them those of another. */
function isJoined(one: Block, other: Block, block: Block): boolean {
	const [first, second, joined] = [one, other, block].map(partsOf) as [Parts, Parts, Parts];
	const isWhole = (part: string) =>
		isText(part) && first[part] && joined[part] === `${first[part]}${second[part] ?? ''}`;
	return Object.keys(joined).some(isWhole);
}

/** The parts that a list begins with. Their names are the same wherever it begins. */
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
 * A shared list as this editor shows it. Blocks have ids of their own here, by which they are known wherever the list calls
 * them otherwise.
 */
export class ShownList {
	/** The name in the list of each block here, where that is another one; and the way back. */
	private keys = new Map<string, string>();
	private ids = new Map<string, string>();

	constructor(public list: SharedList) {}

	/** What the list has; blocks of `former` that are still the same are the same objects. */
	read(former: Writing, list = this.list.read()): Writing {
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

	/** Puts the changes into the list; `isLive` when somebody has just made them. */
	write(from: Writing, to: Writing, isLive = false): void {
		const blocks = isLive ? this.recognize(from.blocks, to.blocks) : from.blocks;
		const { before, after, lists } = findChanges(blocks, to.blocks);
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

	/** Goes on in another list: finds there what is shown here. `base` is what that list has of it. */
	enter(next: SharedList, base: Writing, shown: Writing): void {
		const names = [...indexById(shown.blocks, indexById(base.blocks)).keys()].map(
			(id) => [id, this.keyOf(id)] as const,
		);
		this.list = next;
		this.ids.clear();
		this.keys.clear();
		const { blocks } = this.read({ blocks: [], words: {} });
		// What others have brought along from the last list has its name from there.
		const brought = new Map(names.filter(([, key]) => next.has(key)));
		const known = pairSame(base.blocks, blocks, brought);
		// The site can have what is new here from elsewhere, and not be known to.
		const same = pairSame(shown.blocks, blocks, known);
		this.keys = new Map([...names, ...pairUp(base.blocks, blocks, same)]);
		this.ids = new Map([...this.keys].map(([id, key]) => [key, id]));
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
			this.tie(id, this.keyOf(formerId));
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
			// The block of that name has another one in this list, and somebody else has brought it along as well.
			id += '+';
		}
		if (id !== key) {
			this.tie(id, key);
		}
		return id;
	}
}
