import { type Block, serialize } from '@veltrane/blocks';
import { whileIdle } from '@veltrane/compose/plain';
import { withWeakMapCache } from '@veltrane/data';
import { countText } from './count';
import { getVisibleText } from './visible-text';

/*
 * Hosts ask for the counts after every key stroke, so only changed parts are counted again. The counts of a
 * block are cached by the block object. The text of a post is split where a block starts, and the counts of
 * each part are cached by its text.
 */

export interface Counts {
	characterCount: number;
	wordCount: number;
}

function sum(parts: readonly Counts[]): Counts {
	const total = { characterCount: 0, wordCount: 0 };
	for (const { characterCount, wordCount } of parts) {
		total.characterCount += characterCount;
		total.wordCount += wordCount;
	}
	return total;
}

const OPENER = '<!-- vt:';

function countStretch(html: string): Counts {
	const text = getVisibleText(html);
	return {
		characterCount: countText(text, 'characters_including_spaces'),
		wordCount: countText(text, 'words'),
	};
}

/** The counts of each part of the text that was counted last. */
let known = new Map<string, Counts>();

/** Counts the characters and words in the HTML of a post. */
export function countHTML(html: string): Counts {
	const stretches = new Map<string, Counts>();
	const parts = html.split(OPENER).map((stretch, index) => {
		if (index === 0) return countStretch(stretch);
		const counts = known.get(stretch) ?? countStretch(OPENER + stretch);
		stretches.set(stretch, counts);
		return counts;
	});
	// A text with a single block doesn't replace the cached parts, which may be those of a long container.
	if (stretches.size > 1) known = stretches;
	return sum(parts);
}

const countBlock = withWeakMapCache((block: Block) => countHTML(serialize(block)));

/** Counts the characters and words in the blocks of a post. */
export const countBlocks = (blocks: readonly Block[]): Counts => sum(blocks.map(countBlock));

/**
 * The number of blocks that are counted without a pause. It is small, so that a key stroke in the meantime
 * isn't delayed.
 */
const BLOCKS_AT_ONCE = 10;

/**
 * Counts the words of a newly opened post while the editor is idle, so that the host's first request is
 * answered from the cache. The returned function stops the counting.
 */
export function countAhead(getBlocks: () => readonly Block[]): () => void {
	let counted = 0;
	return whileIdle(() => {
		const blocks = getBlocks();
		countBlocks(blocks.slice(counted, (counted += BLOCKS_AT_ONCE)));
		return counted < blocks.length;
	});
}
