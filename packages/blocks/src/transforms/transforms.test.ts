/*
 * Registers five small block types before each test and runs the transform functions against them,
 * so the expectations depend on which type declares which transform and in what order the types
 * were registered. `test/text` declares its conversions in `to`, while `test/title` and
 * `test/group` declare theirs in `from`, which covers both places where a switch looks for a
 * transform. All types are unregistered after each test, including one that a test adds itself.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { createBlock } from '../creation/factory';
import { registerBlockType, unregisterBlockType } from '../registration/register-block-type';
import { getBlockTypes, setGroupingBlockName } from '../registration/registry';
import type { Block, BlockTransforms, PrefixTransform } from '../types';
import {
	findTransform,
	getBlockTransforms,
	getPossibleBlockTransformations,
	switchToBlockType,
} from '.';

const register = (name: string, transforms?: BlockTransforms) =>
	registerBlockType(name, {
		title: name,
		category: 'text',
		attributes: { text: { type: 'string' } },
		transforms,
		save: () => null,
	});

const to = (name: string) => (attributes: Block['attributes']) => createBlock(name, attributes);

beforeEach(() => {
	// The last two transforms both make a `test/title`. For `test/broken` the result therefore has
	// no block of the requested type, and `test/unknown` is never registered, so it can't be
	// offered.
	register('test/text', {
		to: [
			{ type: 'block', blocks: ['test/title'], transform: to('test/title'), priority: 12 },
			{
				type: 'block',
				blocks: ['test/list'],
				isMultiBlock: true,
				// A transform with `isMultiBlock` receives an array of attributes even for a
				// single block.
				transform: (all: { text: string }[]) =>
					createBlock('test/list', { text: all.map(({ text }) => text).join('|') }),
			},
			{ type: 'block', blocks: ['test/broken'], transform: to('test/title') },
			{ type: 'block', blocks: ['test/unknown'], transform: to('test/title') },
		],
	});
	register('test/title', {
		from: [
			{
				type: 'block',
				blocks: ['test/list'],
				isMatch: ({ text }: { text?: string }) => text === 'short',
				transform: to('test/title'),
			},
		],
	});
	register('test/list');
	register('test/broken');
	register('test/group', {
		from: [
			{
				type: 'block',
				blocks: ['*'],
				isMultiBlock: true,
				// `__experimentalConvert` receives whole blocks instead of attributes, so the
				// group can hold them as they are.
				__experimentalConvert: (blocks: Block[]) => createBlock('test/group', {}, blocks),
			},
		],
	});
	// Without this, a single `test/group` would be offered its own wildcard transform.
	setGroupingBlockName('test/group');
});

afterEach(() => {
	for (const { name } of getBlockTypes()) {
		unregisterBlockType(name);
	}
});

describe('switching blocks', () => {
	const text = (value: string) => createBlock('test/text', { text: value });

	test('takes one block, several, or any kind of block', () => {
		const names = (blocks: Block[] | null) =>
			blocks?.map(({ name, attributes }) => [name, attributes.text]);
		expect(names(switchToBlockType(text('a'), 'test/title'))).toEqual([['test/title', 'a']]);
		expect(names(switchToBlockType([text('a'), text('b')], 'test/list'))).toEqual([
			['test/list', 'a|b'],
		]);
		// The transform to `test/title` lacks `isMultiBlock`, so it can't take two blocks.
		expect(switchToBlockType([text('a'), text('b')], 'test/title')).toBeNull();
		// Blocks of different types pass because the group's transform is a wildcard.
		const inner = [text('a'), createBlock('test/list')];
		expect(switchToBlockType(inner, 'test/group')).toMatchObject([{ innerBlocks: inner }]);
	});

	test('refuses what the transform itself refuses, and results of other types', () => {
		// `test/list` has no `to` transforms, so the `from` transform of `test/title` decides
		// through its `isMatch`.
		expect(switchToBlockType(createBlock('test/list', { text: 'long' }), 'test/title')).toBeNull();
		expect(
			switchToBlockType(createBlock('test/list', { text: 'short' }), 'test/title'),
		).toHaveLength(1);
		expect(switchToBlockType(text('a'), 'test/broken')).toBeNull();
	});

	test('offers the types that a selection can become, each once and no group of a single group', () => {
		const offered = (blocks: Block[]) =>
			getPossibleBlockTransformations(blocks).map(({ name }) => name);
		// Types that take the block through `from` come before those in the block's own `to`.
		// `test/broken` is listed although switching to it returns null, since no transform is run
		// to build the list.
		expect(offered([text('a')])).toEqual(['test/group', 'test/title', 'test/list', 'test/broken']);
		expect(offered([text('a'), text('b')])).toEqual(['test/group', 'test/list']);
		expect(offered([text('a'), createBlock('test/list')])).toEqual(['test/group']);
		expect(offered([createBlock('test/group')])).toEqual([]);
		expect(offered([])).toEqual([]);
	});
});

test('a phone offers transforms within the type’s own list, wildcards and raw ones', () => {
	const transform = () => null;
	register('test/phone', {
		from: [
			{ type: 'block', blocks: ['test/text'], transform },
			{ type: 'block', blocks: ['test/text', 'test/list'], transform },
			{ type: 'block', blocks: ['*'], transform },
			{ type: 'raw', transform },
			{ type: 'prefix', prefix: '#', transform },
		],
		supportedMobileTransforms: ['test/text'],
	});
	// The second transform drops out because `test/list` isn't in the supported list, and the
	// prefix one because it names no blocks.
	expect(getBlockTransforms('from', 'test/phone')).toMatchObject([
		{ blocks: ['test/text'], blockName: 'test/phone' },
		{ blocks: ['*'] },
		{ type: 'raw' },
	]);
	expect(getBlockTransforms('to', 'test/nobody')).toEqual([]);
});

test('the lowest priority wins, the first of equals', () => {
	const transforms: PrefixTransform[] = [
		{ type: 'prefix', priority: 11, prefix: 'a' },
		{ type: 'prefix', prefix: 'b' },
		{ type: 'prefix', priority: 10, prefix: 'c' },
		{ type: 'prefix', priority: 1, prefix: 'd' },
	];
	expect(findTransform(transforms, () => true)?.prefix).toBe('d');
	// Without "d", "b" gets the default priority 10 and beats "a" with 11. "c" also has 10, which
	// isn't lower, so it doesn't replace "b".
	expect(findTransform(transforms, ({ priority }) => priority !== 1)?.prefix).toBe('b');
	expect(findTransform(transforms, () => false)).toBeNull();
});
