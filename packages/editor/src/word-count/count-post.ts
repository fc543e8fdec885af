import { type Block, serialize } from '@veltrane/blocks';
import { whileIdle } from '@veltrane/compose/plain';
import { withWeakMapCache } from '@veltrane/data';
import { countText } from './count';
import { getVisibleText } from './visible-text';

/*
 * Hosts ask for the counts after every key stroke, so only what has changed is counted again: a block that
 * is the same has the same counts, and so has, in any other text, each stretch from one block's start to
 * the next.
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

/** The stretches of the text that was counted last. */
let known = new Map<string, Counts>();

/** The characters and words of a post's text. */
export function countHTML(html: string): Counts {
	const stretches = new Map<string, Counts>();
	const parts = html.split(OPENER).map((stretch, index) => {
		if (index === 0) return countStretch(stretch);
		const counts = known.get(stretch) ?? countStretch(OPENER + stretch);
		stretches.set(stretch, counts);
		return counts;
	});
	// A single block isn't worth forgetting a container for.
	if (stretches.size > 1) known = stretches;
	return sum(parts);
}

const countBlock = withWeakMapCache((block: Block) => countHTML(serialize(block)));

/** The characters and words of a post's blocks. */
export const countBlocks = (blocks: readonly Block[]): Counts => sum(blocks.map(countBlock));

/** So few that a key which comes meanwhile isn't kept waiting. */
const BLOCKS_AT_ONCE = 10;

/**
 * Counts a post that has just opened while there is nothing else to do, so that the host's first question
 * finds its answer. Ends early when the returned function is called.
 */
export function countAhead(getBlocks: () => readonly Block[]): () => void {
	let counted = 0;
	return whileIdle(() => {
		const blocks = getBlocks();
		countBlocks(blocks.slice(counted, (counted += BLOCKS_AT_ONCE)));
		return counted < blocks.length;
	});
}
