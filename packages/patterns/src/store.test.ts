import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { createBlock, registerBlockType } from '@veltrane/blocks';
import { store as coreStore } from '@veltrane/core-data';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { setFetchHandler } from '@veltrane/fetch';
import { expect, test } from 'vitest';
import { store } from '.';
import { unlock } from './lock-unlock';
import type { PrivateDispatch, PrivateSelect } from './store';

registerBlockType('core/block', { title: 'Pattern', attributes: { content: { type: 'object' } } });
registerBlockType('test/text', {
	title: 'Text',
	attributes: {
		content: { type: 'string' },
		level: { type: 'number' },
		metadata: { type: 'object' },
	},
});

function open(answer: () => unknown = () => ({ id: 8 })) {
	const registry = createRegistry([coreStore, blockEditorStore, store], defaultRegistry);
	const saved: unknown[] = [];
	setFetchHandler(async ({ data }) => {
		saved.push(JSON.parse(JSON.stringify(data)));
		return answer();
	});
	registry
		.dispatch(coreStore)
		.addEntities([{ kind: 'postType', name: 'vt_block', baseURL: '/blocks' }]);
	return { registry, saved, ...unlock<PrivateDispatch>(registry.dispatch(store)) };
}

const pattern = { __file: 'vt_block', title: 'Hours', content: '<p>8 to 17</p>' };
const file = (value: unknown) => new Blob([JSON.stringify(value)]);

test.each([
	[undefined, undefined],
	['', undefined],
	[0, undefined],
	['fully', undefined],
	['unsynced', { vt_pattern_sync_status: 'unsynced' }],
])('saves the pattern of a file whose status is %j', async (syncStatus, meta) => {
	const { saved, createPatternFromFile } = open();
	expect(await createPatternFromFile(file({ ...pattern, syncStatus }), [3])).toEqual({ id: 8 });
	const { title, content } = pattern;
	expect(saved).toEqual([{ title, content, status: 'publish', meta, vt_pattern_category: [3] }]);
});

test.each([
	[new Blob(['{']), 'Invalid JSON file'] as const,
	...[
		null,
		[],
		{ ...pattern, __file: 'vt_template' },
		{ ...pattern, title: '' },
		{ ...pattern, content: 5 },
		{ ...pattern, syncStatus: 1 },
	].map((value) => [file(value), 'Invalid pattern JSON file'] as const),
])('refuses a file that holds no pattern (%#)', async (given, message) => {
	const { saved, createPatternFromFile } = open();
	await expect(createPatternFromFile(given)).rejects.toThrow(message);
	expect(saved).toEqual([]);
});

test('gives nothing where the site refuses', async () => {
	const { createPattern } = open(() => Promise.reject(new Error('offline')));
	expect(await createPattern('Hours', 'fully', '<p>8</p>')).toBeUndefined();
});

test('makes blocks of a pattern that say what its overrides said, at any depth', () => {
	const { registry, convertSyncedPatternToStatic } = open();
	const text = (metadata?: object, ...inner: ReturnType<typeof createBlock>[]) =>
		createBlock('test/text', { content: 'Shared', metadata }, inner);
	const bound = { id: 'x', bindings: { content: {} } };
	const inner = [
		text(undefined, text({ ...bound, name: 'Greeting' })),
		text(bound),
		text({ name: 'inherited' }),
	];
	const content = Object.assign(Object.create({ inherited: { content: 'No' } }), {
		Greeting: { content: 'Own', colour: 'red', toString: 'No', level: '2 onclick=ran()' },
	});
	const shown = createBlock('core/block', { content }, inner);
	registry.dispatch(blockEditorStore).resetBlocks([shown]);

	convertSyncedPatternToStatic(shown.clientId);
	const blocks = registry.select(blockEditorStore).getBlocks();
	expect([...blocks, ...blocks[0]!.innerBlocks].map(({ attributes }) => attributes)).toEqual([
		{ content: 'Shared' },
		{ content: 'Shared' },
		{ content: 'Shared', metadata: { name: 'inherited' } },
		{ content: 'Own', metadata: { name: 'Greeting' } },
	]);
	expect(blocks[0]!.clientId).not.toBe(inner[0]!.clientId);
	expect(inner[1]!.attributes.metadata).toEqual(bound);
});

test('leaves a pattern in its place while its blocks have not arrived', () => {
	const { registry, convertSyncedPatternToStatic } = open();
	const shown = createBlock('core/block');
	registry.dispatch(blockEditorStore).resetBlocks([shown]);
	convertSyncedPatternToStatic(shown.clientId);
	expect(registry.select(blockEditorStore).getBlockOrder()).toEqual([shown.clientId]);
});

test('knows which patterns are edited', () => {
	const { registry, setEditingPattern } = open();
	setEditingPattern('a', true);
	setEditingPattern('b', false);
	const { isEditingPattern } = unlock<PrivateSelect>(registry.select(store));
	expect(['a', 'b', 'c'].map((id) => isEditingPattern(id))).toEqual([true, false, undefined]);
});
