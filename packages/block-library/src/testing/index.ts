import { type Block, parse, serialize } from '@veltrane/blocks';
import { expect } from 'vitest';
import { registerBlockModels } from '../models';

registerBlockModels();

/** A copy that no longer knows what it was read from: it is written from its attributes alone. */
const copy = (block: Block): Block => ({
	...block,
	originalContent: '',
	validationIssues: [],
	innerBlocks: block.innerBlocks.map(copy),
});

/** The post as it is written once each of its blocks has been changed; all of them must be understood. */
export function rewrite(post: string): string {
	const blocks = parse(post);
	for (const block of blocks) {
		expect(block).toMatchObject({ isValid: true, validationIssues: [] });
	}
	return serialize(blocks.map(copy));
}
