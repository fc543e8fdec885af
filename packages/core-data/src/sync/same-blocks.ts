import type { Block } from '@veltrane/blocks';
import { isText, partsOf } from './block-parts';
import { match } from './matching';

export const indexById = (blocks: readonly Block[], index = new Map<string, Block>()) => {
	for (const block of blocks) {
		index.set(block.clientId, block);
		indexById(block.innerBlocks, index);
	}
	return index;
};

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
export function pairUp(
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

/** The blocks with other ids, where there are any for them. */
export const withIds = (blocks: readonly Block[], ids: ReadonlyMap<string, string>): Block[] =>
	blocks.map((block) => ({
		...block,
		clientId: ids.get(block.clientId) ?? block.clientId,
		innerBlocks: withIds(block.innerBlocks, ids),
	}));
