/*
 * Checks the quick reading of attributes from plain markup against the full reading through a
 * document tree, on 300 generated posts. Blocks for which the quick look returns nothing are
 * skipped.
 */
import { beforeAll, expect, it } from 'vitest';

import { parseGrammar } from '../grammar/read-grammar';
import { getBlockType } from '../registry';
import { createPost, createRandom, damage, registerTestBlocks } from '../testing';
import type { RawBlock } from '../types';
import { lookAtAttributes } from './quick-look';
import { getBlockAttributes } from './read';
import { sanitizeAttributes } from './sanitize';

beforeAll(registerTestBlocks);

const withInner = (blocks: readonly RawBlock[]): RawBlock[] =>
	blocks.flatMap((block) => [block, ...withInner(block.innerBlocks)]);

const seeds = Array.from({ length: 300 }, (_, index) => index + 1);

it.each(seeds)('sees what a document tree would say, in damaged posts too (seed %i)', (seed) => {
	const post = createPost({ seed, blocks: 15, unusual: true });
	// Seeds 1 and 2 give damaged posts, seed 3 an intact one.
	const text = seed % 3 ? damage(post, createRandom(seed)) : post;
	let seen = 0;
	for (const { blockName, attrs, innerHTML } of withInner(parseGrammar(text))) {
		const type = getBlockType(blockName ?? '');
		const html = innerHTML.trim();
		const attributes = type && lookAtAttributes(type, html, attrs ?? {});
		if (!attributes) continue;
		seen++;
		const read = sanitizeAttributes(type, getBlockAttributes(type, html, attrs ?? {}));
		// Comparing as JSON also checks the order of the keys.
		expect(JSON.stringify(attributes)).toBe(JSON.stringify(read));
	}
	// An intact post must have at least one block read quickly; a damaged one may have none.
	expect(seen).toBeGreaterThan(text === post ? 0 : -1);
});
