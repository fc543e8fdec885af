import type { Block } from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import { isText, partsOf } from './block-parts';
import { match } from './matching';

export const indexById = (blocks: readonly Block[], index = new Map<string, Block>()) => {
	for (const block of blocks) {
		index.set(block.clientId, block);
		indexById(block.innerBlocks, index);
	}
	return index;
};

/**
 * Matches a letter of Chinese or Japanese, which have no spaces between words. Each letter counts as a word.
 * Otherwise, a whole sentence would be another word once somebody has corrected a letter.
 */
const UNSPACED = /[\p{sc=Han}\p{sc=Hira}\p{sc=Kana}]/gu;

export const wordsIn = (html: string): readonly string[] =>
	html
		.replace(/<[^>]*>/g, ' ')
		.replace(UNSPACED, ' $& ')
		.match(/[\p{L}\p{N}]+/gu) ?? [];

/** Returns the texts of a block, without those of its inner blocks. */
const joinTexts = withWeakMapCache((block: Block): string => {
	const texts = Object.entries(partsOf(block)).filter(([part]) => isText(part));
	return texts.map(([, text]) => text).join(' ');
});

const wordsOf = withWeakMapCache(
	(block: Block): ReadonlySet<string> => new Set(wordsIn(joinTexts(block))),
);

const textPartsOf = (block: Block): string => Object.keys(partsOf(block)).filter(isText).join(' ');

/** If more blocks than this contain a word, the word isn't used to recognise one of them. */
const MOST_ALIKE = 20;

/**
 * Pairs the blocks of two lists that have the same content. Returns the `known` pairs and the new ones, as a
 * map from the ids in the first list to those in the second.
 */
export function pairEqual(
	some: readonly Block[],
	others: readonly Block[],
	known: ReadonlyMap<string, string> = new Map(),
): Map<string, string> {
	const taken = new Set(known.values());
	const was = [...indexById(some).values()].filter(({ clientId }) => !known.has(clientId));
	const now = [...indexById(others).values()].filter(({ clientId }) => !taken.has(clientId));
	// The part "head" is left out, as it also says how the block was parsed. This can differ between two
	// blocks with the same content.
	const textOf = (block: Block) => {
		const parts = Object.entries(partsOf(block)).filter(([part]) => part !== 'head');
		return JSON.stringify([block.name, ...parts.sort(([one], [other]) => (one < other ? -1 : 1))]);
	};
	const pairs = new Map(known);
	for (const [index, place] of match(was.map(textOf), now.map(textOf)).entries()) {
		if (place >= 0) pairs.set(was[index]!.clientId, now[place]!.clientId);
	}
	return pairs;
}

/**
 * Pairs the blocks of two lists like `pairEqual`, and then pairs the remaining blocks by the words that they
 * have in common. A word counts for more if fewer blocks contain it. Two blocks need half of what the words of
 * the shorter one count. `least` can ask for more: it gets what the words of both blocks count, and returns
 * twice the number that they need.
 */
export function pairSimilar(
	some: readonly Block[],
	others: readonly Block[],
	known?: ReadonlyMap<string, string>,
	least = Math.min,
): Map<string, string> {
	const pairs = pairEqual(some, others, known);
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
	const weigh = (words: Iterable<string>) =>
		[...words].reduce((sum, word) => sum + 1 / (byWord.get(word)?.length ?? 1), 0);
	const weights = new Map([...was, ...left].map((block) => [block, weigh(wordsOf(block))]));
	const likely: { block: Block; other: Block; share: number }[] = [];
	for (const block of was) {
		const counts = new Map<Block, number>();
		for (const word of wordsOf(block)) {
			const alike = byWord.get(word) ?? [];
			for (const other of alike.length > MOST_ALIKE ? [] : alike) {
				// Blocks of another type come last, as somebody may have made a heading or a list of a paragraph.
				const isSame = other.name === block.name;
				if (!isSame && textPartsOf(other) !== textPartsOf(block)) continue;
				const weight = isSame ? 1 : 2 ** -20;
				counts.set(other, (counts.get(other) ?? 0) + weight / alike.length);
			}
		}
		for (const [other, share] of counts) {
			// If a block was split or joined to another one, the block with its first words continues it.
			const [text, next] = [joinTexts(block), joinTexts(other)];
			const isFirst = text.startsWith(next) || next.startsWith(text);
			likely.push({ block, other, share: isFirst ? share + wordsOf(block).size : share });
		}
	}
	for (const { block, other } of likely.sort((one, another) => another.share - one.share)) {
		if (pairs.has(block.clientId) || !left.has(other)) continue;
		const common = [...wordsOf(block)].filter((word) => wordsOf(other).has(word));
		// Half of the words in the shorter block are enough where somebody may have added or deleted most of
		// a block's words.
		if (weigh(common) * 2 >= least(weights.get(block)!, weights.get(other)!)) {
			pairs.set(block.clientId, other.clientId);
			left.delete(other);
		}
	}
	for (const block of was) {
		if (pairs.has(block.clientId) || wordsOf(block).size > 0) continue;
		const other = [...left].find(({ name }) => name === block.name);
		if (other && wordsOf(other).size === 0) {
			pairs.set(block.clientId, other.clientId);
			left.delete(other);
		}
	}
	return pairs;
}

/** Returns copies of the blocks with new ids. `ids` contains the new id for each former one. */
export const withIds = (blocks: readonly Block[], ids: ReadonlyMap<string, string>): Block[] =>
	blocks.map((block) => ({
		...block,
		clientId: ids.get(block.clientId) ?? block.clientId,
		innerBlocks: withIds(block.innerBlocks, ids),
	}));

/**
 * Prepares blocks that were parsed from an earlier text for a comparison with the current blocks. Each one
 * gets the id of the current block that it matches, and everything else that isn't content, so that only
 * differences in the content are found.
 */
export function asFormer(former: readonly Block[], current: readonly Block[]): Block[] {
	const known = indexById(current);
	const pairs = pairSimilar(former, current);
	const give = (block: Block): Block => {
		const innerBlocks = block.innerBlocks.map(give);
		const now = known.get(pairs.get(block.clientId) ?? '') ?? block;
		const isRead = block.isValid && now.isValid && block.name === now.name;
		const { clientId } = now;
		return { ...(isRead ? now : block), clientId, attributes: block.attributes, innerBlocks };
	};
	return former.map(give);
}
