import { addFilter, removeFilter } from '@veltrane/hooks';
import { beforeAll, expect, it } from 'vitest';

import { createPost, createRandom, damage, registerTestBlocks } from '../testing';
import type { Block } from '../types';
import { parse } from './parse';

beforeAll(registerTestBlocks);

/** All that was read, but for what is new each time. */
const read = (post: string) =>
	JSON.stringify(parse(post), (key, value: unknown) => (key === 'clientId' ? undefined : value));

/** With such a filter there, every block is read from a document. */
function readFromDocuments(post: string): string {
	addFilter('blocks.getBlockAttributes', 'test', (attributes: Block['attributes']) => attributes);
	try {
		return read(post);
	} finally {
		removeFilter('blocks.getBlockAttributes', 'test');
	}
}

const seeds = Array.from({ length: 300 }, (_, index) => index + 1);

it.each(seeds)('reads what a document would say, in damaged posts too (seed %i)', (seed) => {
	const post = createPost({ seed, blocks: 20, unusual: true });
	const text = seed % 3 ? damage(post, createRandom(seed)) : post;
	expect(read(text)).toBe(readFromDocuments(text));
});
