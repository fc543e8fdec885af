import { beforeAll, describe, expect, it } from 'vitest';

import { cloneBlock } from '../creation/factory';
import { serialize } from '../serialize/serialize';
import { createPost, createRandom, damage, registerTestBlocks } from '../testing';
import type { Block } from '../types';
import { parse } from './parse';

beforeAll(registerTestBlocks);

const withInner = (blocks: readonly Block[]): Block[] =>
	blocks.flatMap((block) => [block, ...withInner(block.innerBlocks)]);

/** Serializes each block by itself, so that the text of the whole post can't be copied. */
const writeEach = (blocks: readonly Block[]) =>
	blocks.map((block) => serialize(block)).join('\n\n');

const withoutBlanks = (text: string) => text.replace(/\s/g, '');

/**
 * Returns the rest of `text` from the first character that is missing in `other`. Additional characters in
 * `other` don't matter.
 */
function firstLost(text: string, other: string): string {
	let at = 0;
	for (const character of other) if (text.startsWith(character, at)) at += character.length;
	return text.slice(at, at + 100);
}

const seeds = (count: number) => Array.from({ length: count }, (_, index) => index + 1);

describe('posts as the editor saves them', () => {
	it.each(seeds(10))('are valid and come back letter for letter (seed %i)', (seed) => {
		const post = createPost({ seed, blocks: 60, unusual: true });
		const blocks = parse(post);
		expect(withInner(blocks).filter(({ isValid }) => !isValid)).toEqual([]);
		expect(serialize(blocks)).toBe(post);
		expect(writeEach(blocks)).toBe(post);
	});

	it.each(seeds(10))('are written the same from their attributes alone (seed %i)', (seed) => {
		const post = createPost({ seed, blocks: 60 });
		expect(serialize(parse(post).map((block) => cloneBlock(block)))).toBe(post);
	});
});

describe('damaged posts', () => {
	it.each(seeds(300))('lose nothing and settle at once (seed %i)', (seed) => {
		const random = createRandom(seed);
		const post = damage(createPost({ seed, blocks: 12, unusual: true }), random);
		const blocks = parse(post);
		expect(serialize(blocks)).toBe(post);

		const written = writeEach(blocks);
		// The written text may contain additional closers, but nothing of the post is missing.
		expect(firstLost(withoutBlanks(post), withoutBlanks(written))).toBe('');
		expect(writeEach(parse(written))).toBe(written);
		// Cloned blocks aren't saved by copying the post's text, so each block is written anew, which must
		// not fail.
		serialize(blocks.map((block) => cloneBlock(block)));
	});
});
