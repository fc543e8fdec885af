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

export const WORDS = /[\p{L}\p{N}]+/gu;

export const findWords = (text: string): Set<string> => new Set(text.match(WORDS));

const wordsOf = (block: Block): Set<string> => {
	const texts = Object.entries(partsOf(block)).filter(([part]) => isText(part));
	return findWords(texts.map(([, text]) => text).join(' '));
};

/** For the blocks of one list, by id, the same ones of another list, beside those that are known. */
export function pairSame(
	some: readonly Block[],
	others: readonly Block[],
	known: ReadonlyMap<string, string> = new Map(),
): Map<string, string> {
	const taken = new Set(known.values());
	const was = [...indexById(some).values()].filter(({ clientId }) => !known.has(clientId));
	const now = [...indexById(others).values()].filter(({ clientId }) => !taken.has(clientId));
	const textOf = (block: Block) => JSON.stringify(partsOf(block));
	const pairs = new Map(known);
	for (const [index, place] of match(was.map(textOf), now.map(textOf)).entries()) {
		if (place >= 0) pairs.set(was[index]!.clientId, now[place]!.clientId);
	}
	return pairs;
}

/** As `pairSame`; the others are paired with those that have most of their words. No two become one. */
export function pairUp(
	some: readonly Block[],
	others: readonly Block[],
	known?: ReadonlyMap<string, string>,
): Map<string, string> {
	const pairs = pairSame(some, others, known);
	const taken = new Set(pairs.values());
	const was = [...indexById(some).values()].filter(({ clientId }) => !pairs.has(clientId));
	const left = new Set(
		[...indexById(others).values()].filter(({ clientId }) => !taken.has(clientId)),
	);
	const byWord = new Map<string, Block[]>();
	for (const block of left) {
		for (const word of wordsOf(block)) {
			byWord.set(word, [...(byWord.get(word) ?? []), block]);
		}
	}
	for (const block of was) {
		const words = wordsOf(block);
		const counts = new Map<Block, number>();
		for (const other of [...words].flatMap((word) => byWord.get(word) ?? [])) {
			if (left.has(other) && other.name === block.name) {
				counts.set(other, (counts.get(other) ?? 0) + 1);
			}
		}
		const [best] = [...counts].sort(([, one], [, another]) => another - one);
		if (best && best[1] * 2 >= words.size) {
			pairs.set(block.clientId, best[0].clientId);
			left.delete(best[0]);
		} else if (words.size === 0) {
			const other = [...left].find(({ name }) => name === block.name);
			if (other && wordsOf(other).size === 0) {
				pairs.set(block.clientId, other.clientId);
				left.delete(other);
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
