import { beforeAll, expect, test } from 'vitest';
import { createBlock } from './factory';
import { registerBlockType } from '../registration/register-block-type';
import { doBlocksMatchTemplate, synchronizeBlocksWithTemplate } from './template';
import type { BlockTemplate } from '../types';

beforeAll(() => {
	for (const name of ['core/missing', 'test/text', 'test/columns']) {
		registerBlockType(name, {
			title: name,
			category: 'text',
			attributes: { text: { type: 'string' }, originalName: { type: 'string' } },
			save: () => null,
		});
	}
});

const template: BlockTemplate = [
	['test/columns', {}, [['test/text', { text: 'hint' }]]],
	{ name: 'test/text' },
];

test('blocks follow a template: those in their place stay, the others are made', () => {
	const kept = createBlock('test/text', { text: 'written' });
	const blocks = [createBlock('test/columns', { text: 'mine' }), kept, createBlock('test/text')];
	expect(doBlocksMatchTemplate(blocks, template)).toBe(false);
	const followed = synchronizeBlocksWithTemplate(blocks, template);
	expect(followed).toMatchObject([
		{ clientId: blocks[0]!.clientId, innerBlocks: [{ attributes: { text: 'hint' } }] },
		{ clientId: kept.clientId, attributes: { text: 'written' } },
	]);
	expect(followed).toHaveLength(2);
	expect(doBlocksMatchTemplate(followed, template)).toBe(true);
	expect(synchronizeBlocksWithTemplate(blocks)).toBe(blocks);
});

test('a type that nobody registered leaves a block that names it', () => {
	expect(synchronizeBlocksWithTemplate([], [['test/gone', { text: 'x' }]])).toMatchObject([
		{ name: 'core/missing', attributes: { originalName: 'test/gone' } },
	]);
});
