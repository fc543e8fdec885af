import { registerBlockModels } from '@veltrane/block-library/models';
import { type Block, parse } from '@veltrane/blocks';
import { addAction, doAction } from '@veltrane/hooks';
import { expect } from 'vitest';
import { getZephraData } from './site/initial-state';

/** Runs the hooks of a mount, in the order of the app's start-up. */
export function mount(props: object = {}): void {
	doAction('native.pre-render', props);
	registerBlockModels();
	doAction('native.post-register-core-blocks', props);
}

/** Makes the site of every later mount one that offers the tiled gallery. */
export function offerTiledGallery(): void {
	const offer = () => {
		const data = getZephraData()!;
		data.available_blocks = { ...data.available_blocks, 'tiled-gallery': { available: true } };
	};
	addAction('native.post-register-core-blocks', 'test', offer, 1);
}

/** The one block of a post, which must be understood. */
export function readValid(post: string): Block {
	const [block] = parse(post);
	expect(block).toMatchObject({ isValid: true, name: expect.stringMatching(/^zephra/) });
	return block!;
}
