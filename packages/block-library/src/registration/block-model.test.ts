import {
	type BlockSettings,
	createBlock,
	registerBlockType,
	switchToBlockType,
	unregisterBlockType,
} from '@veltrane/blocks';
import { expect, it, onTestFinished } from 'vitest';
import { registerBlockModels } from '../models';

it.each([
	[['core/paragraph'], ['core/paragraph']],
	[undefined, undefined],
])('turns a new block that names %j into %j', (supportedMobileTransforms, names) => {
	registerBlockModels();
	const settings: BlockSettings = {
		title: 'Callout',
		category: 'text',
		attributes: { content: { type: 'string' } },
		transforms: {
			supportedMobileTransforms,
			to: [
				{
					type: 'block',
					blocks: ['core/paragraph'],
					transform: ({ content }) => createBlock('core/paragraph', { content }),
				},
			],
		},
		save: () => null,
	};
	registerBlockType('test/callout', settings);
	onTestFinished(() => void unregisterBlockType('test/callout'));
	const callout = createBlock('test/callout', { content: 'Mind the gap' });
	expect(switchToBlockType(callout, 'core/paragraph')?.map(({ name }) => name)).toEqual(names);
});
