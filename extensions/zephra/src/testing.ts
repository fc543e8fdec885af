import { registerBlockModels } from '@veltrane/block-library/models';
import { type Block, parse } from '@veltrane/blocks';
import { doAction } from '@veltrane/hooks';
import { expect } from 'vitest';

/** Runs the hooks of a mount, in the order of the app's start-up. */
export function mount(props: object = {}): void {
	doAction('native.pre-render', props);
	registerBlockModels();
	doAction('native.post-register-core-blocks', props);
}

/** Parses a post that consists of one block, and expects the block to be valid. */
export function readValid(post: string): Block {
	const [block] = parse(post);
	expect(block).toMatchObject({ isValid: true, name: expect.stringMatching(/^zephra/) });
	return block!;
}
