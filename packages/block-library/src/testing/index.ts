import { type Block, parse, serialize } from '@veltrane/blocks';
import { expect } from 'vitest';
import { registerBlockModels } from '../models';

registerBlockModels();

/** Returns a copy of a block without its original content, so that it is written from its attributes alone. */
const copy = (block: Block): Block => ({
	...block,
	originalContent: '',
	validationIssues: [],
	innerBlocks: block.innerBlocks.map(copy),
});

/** Returns the post as it is written after a change to each of its blocks. Expects all blocks to be valid. */
export function rewrite(post: string): string {
	const blocks = parse(post);
	for (const block of blocks) {
		expect(block).toMatchObject({ isValid: true, validationIssues: [] });
	}
	return serialize(blocks.map(copy));
}
