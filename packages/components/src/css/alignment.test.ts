/*
 * Registers a few block types and checks against them which names count as containers, then checks
 * that a width exactly at a breakpoint isn't yet wider.
 */
import { registerBlockType, unregisterBlockType } from '@veltrane/blocks';
import { beforeAll, expect, it } from 'vitest';

import { alignmentHelpers } from './alignment';

/**
 * `align: true` isn't a list with full in it, so test/list and its child test/item fail, while
 * test/column passes through its second parent, test/group.
 */
const types = {
	'core/image': { supports: { align: ['full'] } },
	'test/group': { supports: { align: ['wide', 'full'] } },
	'test/list': { supports: { align: true } },
	'test/column': { parent: ['test/list', 'test/group'] },
	'test/item': { parent: ['test/list'] },
};

beforeAll(() => {
	for (const [name, settings] of Object.entries(types)) {
		registerBlockType(name, { title: name, category: 'text', ...settings });
	}
	// Vitest runs the returned function after the tests, so the types don't stay registered.
	return () => Object.keys(types).forEach((name) => unregisterBlockType(name));
});

it.each([
	['test/group', true],
	['test/column', true],
	['test/list', false],
	['test/item', false],
	['core/image', false],
	['test/unknown', false],
])('knows whether %s counts as a container', (name, expected) => {
	expect(alignmentHelpers.isContainerRelated(name)).toBe(expected);
});

it('takes a width for wider only past the breakpoint', () => {
	const { isWider } = alignmentHelpers;
	expect([isWider(768, 'medium'), isWider(769, 'medium')]).toEqual([false, true]);
	expect(isWider(5000, 'unknown' as 'wide')).toBe(false);
});
