import { beforeAll, expect, it } from 'vitest';

import { cloneBlock } from '../factory';
import { serialize } from '../serialize/serialize';
import { createPost, registerTestBlocks } from '../testing';
import type { Block } from '../types';
import { parse } from './parse';

beforeAll(registerTestBlocks);

const invalid = (blocks: Block[]): Block[] =>
	blocks.flatMap((block) => [...(block.isValid ? [] : [block]), ...invalid(block.innerBlocks)]);

it.each([1, 2, 3])('reads the post of seed %i and writes it anew letter for letter', (seed) => {
	const post = createPost({ seed, blocks: 300 });
	const blocks = parse(post);
	expect(invalid(blocks)).toEqual([]);
	expect(serialize(blocks)).toBe(post);
	// Copies are written from their attributes alone.
	expect(serialize(blocks.map((block) => cloneBlock(block)))).toBe(post);
});
