import { registerEveryBlock } from '@veltrane/app/testing';
import { getBlockTypes } from '@veltrane/blocks';
import { expect, it } from 'vitest';
import { everyBlock } from './every-block';

it('has each block that a phone can edit', () => {
	registerEveryBlock();
	const missing = getBlockTypes()
		.map(({ name }) => name)
		.filter((name) => !everyBlock.includes(`<!-- vt:${name.replace('core/', '')} `));
	expect(missing.filter((name) => !name.startsWith('core/social-link-'))).toEqual([
		// What is left of a post where no other block can be read.
		'core/missing',
		'core/freeform',
		// Phones have it only where a test switches it on.
		'zephra/tiled-gallery',
	]);
});
