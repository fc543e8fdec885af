import { type Block, createBlock, registerBlockType } from '@veltrane/blocks';
import { expect, test, vi } from 'vitest';
import { findingIn } from './finding-in';

registerBlockType('test/box', { title: 'Box', attributes: {}, save: () => null });
const box = (...innerBlocks: Block[]) => createBlock('test/box', {}, innerBlocks);

test('blocks are found at any depth, in their order, and looked into again only when they change', () => {
	const find = vi.fn(({ clientId }: Block) => [clientId]);
	const findIn = findingIn(find);
	const [first, second, third] = [box(), box(), box()];
	const outer = box(first, second);
	const idsOf = (...blocks: Block[]) => blocks.map(({ clientId }) => clientId);
	expect(findIn([outer, third])).toEqual(idsOf(outer, first, second, third));

	find.mockClear();
	const changed = { ...second };
	const container = { ...outer, innerBlocks: [changed, first] };
	expect(findIn([third, container])).toEqual(idsOf(third, outer, second, first));
	expect(find.mock.calls.flat()).toEqual([changed, container]);

	let nest = first;
	for (let depth = 0; depth < 10_000; depth++) nest = box(nest);
	expect(findingIn((block) => (block === first ? ['found'] : []))([nest])).toEqual(['found']);
});
