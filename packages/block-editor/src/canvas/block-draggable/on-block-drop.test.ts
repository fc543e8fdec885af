import { type Block, createBlock } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { createRegistry } from '@veltrane/data';
import { beforeAll, expect, it } from 'vitest';
import { store } from '../../store';
import { onBlockDrop } from './on-block-drop';

beforeAll(() => registerTestBlocks());

const paragraph = (content: string) => createBlock('core/paragraph', { content });

/** Opens a post with the paragraphs "A", "B" and "C", and a group with "D" and "E". */
function open() {
	const registry = createRegistry([store]);
	const [a, b, c, d, e] = [...'ABCDE'].map(paragraph) as [Block, Block, Block, Block, Block];
	const group = createBlock('core/group', {}, [d, e]);
	const { getBlocks } = registry.select(store);
	registry.dispatch(store).resetBlocks([a, b, c, group]);
	registry.dispatch(store).updateBlockListSettings(group.clientId, {});
	const write = (blocks: readonly Block[]): string =>
		blocks
			.map(({ attributes, innerBlocks }) => attributes.content ?? `(${write(innerBlocks)})`)
			.join('');
	return { registry, ids: { a, b, c, d, group }, read: () => write(getBlocks()), getBlocks };
}

it.each([
	['down', 'ab', '', '', 3, 'CAB(DE)'],
	['up', 'c', '', '', 0, 'CAB(DE)'],
	['into a group', 'ab', '', 'group', 1, 'C(DABE)'],
	['out of a group', 'd', 'group', '', 1, 'ADBC(E)'],
] as const)('moves blocks %s', (_way, dragged, from, to, targetBlockIndex, order) => {
	const { registry, ids, read } = open();
	onBlockDrop(registry, {
		type: 'block',
		srcClientIds: [...dragged].map((name) => ids[name as 'a'].clientId),
		srcRootClientId: from && ids[from].clientId,
		targetRootClientId: to && ids[to].clientId,
		targetBlockIndex,
	});
	expect(read()).toBe(order);
});

it.each([
	['into their own place', 'ab', 0],
	['between them', 'ab', 1],
	['behind them', 'ab', 2],
])('changes nothing when blocks are let go %s', (_where, dragged, targetBlockIndex) => {
	const { registry, ids, getBlocks } = open();
	const before = getBlocks();
	onBlockDrop(registry, {
		type: 'block',
		srcClientIds: [...dragged].map((name) => ids[name as 'a'].clientId),
		srcRootClientId: '',
		targetRootClientId: '',
		targetBlockIndex,
	});
	expect(getBlocks()).toBe(before);
});

it('inserts copies of new blocks, which can be dragged again', () => {
	const { registry, read } = open();
	const blocks = [paragraph('X')];
	for (const targetBlockIndex of [1, 0]) {
		onBlockDrop(registry, {
			type: 'inserter',
			blocks,
			targetRootClientId: '',
			targetBlockIndex,
		});
	}
	expect(read()).toBe('XAXBC(DE)');
});

it('leaves the caret where it is when nothing has come of what was dropped', () => {
	const { registry, ids } = open();
	registry.dispatch(store).selectionChange(ids.b.clientId, 'content', 1, 1);
	onBlockDrop(registry, {
		type: 'inserter',
		blocks: [],
		targetRootClientId: '',
		targetBlockIndex: 0,
	});
	expect(registry.select(store).getSelectionStart()).toMatchObject({ offset: 1 });
});
