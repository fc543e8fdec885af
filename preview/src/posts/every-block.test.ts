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
		// These two types represent content that no other block type can read.
		'core/missing',
		'core/freeform',
		// This block is only available on phones if a test enables it.
		'zephra/tiled-gallery',
	]);
});
