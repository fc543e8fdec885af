/*
 * Tests the conversion and deletion of patterns on whole posts. `open` parses a post into a
 * registry of its own, records what is sent to a simulated site and returns the store's actions
 * beside a few helpers. The tests run an action and compare the serialized post with the expected
 * markup. The fetch handler is shared, so each `open` replaces the one before.
 */
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { parse, registerBlockType, serialize } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { store as coreStore } from '@veltrane/core-data';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { type FetchOptions, setFetchHandler } from '@veltrane/fetch';
import { beforeAll, expect, test } from 'vitest';
import { store } from '.';

/**
 * This has to match the serializer's output to the letter, because it is both the input and the
 * expected result.
 */
const paragraph = (text: string) => `<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;
const post = (...texts: string[]) => texts.map(paragraph).join('\n\n');

beforeAll(() => {
	registerTestBlocks();
	registerBlockType('core/block', {
		title: 'Pattern',
		category: 'reusable',
		attributes: { ref: { type: 'number' }, content: { type: 'object' } },
	});
});

/**
 * Opens an editor with the post, and simulates a site that has the pattern 7. `answer` returns the site's
 * answers to write requests.
 */
function open(html: string, answer: (request: FetchOptions) => unknown = () => ({ id: 8 })) {
	const registry = createRegistry([coreStore, blockEditorStore, store], defaultRegistry);
	const writes: FetchOptions[] = [];
	setFetchHandler(async (request) => {
		// Recorded before the answer is worked out, so that requests that fail can be checked too.
		writes.push(request);
		return answer(request);
	});
	const core = registry.dispatch(coreStore);
	core.addEntities([
		{ kind: 'postType', name: 'vt_block', baseURL: '/blocks', rawAttributes: ['content'] },
	]);
	// Puts the pattern in the store without a request, so detaching a block can find it at once.
	core.receiveEntityRecords('postType', 'vt_block', { id: 7, content: { raw: post('Shared') } });
	const editor = registry.select(blockEditorStore);
	registry.dispatch(blockEditorStore).resetBlocks(parse(html));
	return {
		core,
		blocks: registry.dispatch(blockEditorStore),
		writes,
		ids: editor.getBlockOrder(),
		text: () => serialize([...editor.getBlocks()]),
		// Asks about the block that is first now: a conversion replaces the blocks, and `ids`
		// still has the old ones.
		isEdited: () =>
			registry.select(store).__experimentalIsEditingReusableBlock(editor.getBlockOrder()[0]!),
		...registry.dispatch(store),
	};
}

const shown = '<!-- vt:block {"ref":7} /-->';

test('a block gives way to the pattern as it is edited now', () => {
	const {
		ids,
		text,
		__experimentalConvertBlockToStatic: detach,
		core,
	} = open(`${shown}\n\n${shown}`);
	detach(ids[0]!);
	expect(text()).toBe(`${post('Shared')}\n\n${shown}`);
	// An edit that hasn't been saved, with the content as a function. The second block must get
	// this text, not the stored 'Shared'.
	core.editEntityRecord('postType', 'vt_block', 7, { content: () => post('Edited') });
	detach(ids[1]!);
	expect(text()).toBe(post('Shared', 'Edited'));
});

test('a block goes on saying what it said in this place alone', () => {
	// `replace` changes the first occurrence only, so the metadata lands in the opening comment
	// and the closing one stays as it is.
	const named = (text: string, metadata: object) =>
		paragraph(text).replace('paragraph', `paragraph ${JSON.stringify({ metadata })}`);
	const bound = { name: 'Greeting', bindings: { content: { source: 'core/pattern-overrides' } } };
	const own = '<!-- vt:block {"ref":7,"content":{"Greeting":{"content":"Welcome, Ada"}}} /-->';
	const { ids, text, __experimentalConvertBlockToStatic: detach, core } = open(own);
	core.editEntityRecord('postType', 'vt_block', 7, { content: named('Hello', bound) });
	detach(ids[0]!);
	// The block's own text wins over the edited 'Hello'. The binding is gone because there is no
	// pattern left to override, while the name stays.
	expect(text()).toBe(named('Welcome, Ada', { name: 'Greeting' }));
});

test('a block whose pattern is not there stays', () => {
	const missing = '<!-- vt:block {"ref":9} /-->';
	const { ids, text, __experimentalConvertBlockToStatic: detach } = open(missing);
	detach(ids[0]!);
	expect(text()).toBe(missing);
});

test('blocks become a pattern that is shown in their place', async () => {
	const { ids, text, writes, isEdited, ...actions } = open(post('One', 'Two', 'Three'));
	// The simulated site answers with id 8, which becomes the `ref` of the block that replaces the
	// first two. No title is passed, so the default one is sent.
	await actions.__experimentalConvertBlocksToReusable(ids.slice(0, 2));
	expect(writes.at(-1)!.data).toEqual({
		title: 'Untitled pattern block',
		content: post('One', 'Two'),
		status: 'publish',
	});
	expect(text()).toBe(`<!-- vt:block {"ref":8} /-->\n\n${post('Three')}`);
	expect(isEdited()).toBe(true);
});

test.each([
	['an unsynced pattern is only saved', 'unsynced', () => ({ id: 8 })],
	['nothing is replaced when saving fails', undefined, () => Promise.reject(new Error('offline'))],
])('%s', async (_case, syncStatus, answer) => {
	const { ids, text, writes, ...actions } = open(post('One'), answer);
	// In the second case the request is rejected, yet the action must resolve: a rejection here
	// would fail the test.
	await actions.__experimentalConvertBlocksToReusable(ids, 'Mine', syncStatus);
	expect(writes.at(-1)!.data).toMatchObject({
		title: 'Mine',
		...(syncStatus && { meta: { vt_pattern_sync_status: 'unsynced' } }),
	});
	expect(text()).toBe(post('One'));
});

test('a pattern goes with the blocks that show it', async () => {
	// The pattern is shown twice, with a paragraph between, to check that both blocks go and the
	// rest stays.
	const { text, writes, ...actions } = open(`${shown}\n\n${post('One')}\n\n${shown}`);
	await actions.__experimentalDeleteReusableBlock(7);
	expect(text()).toBe(post('One'));
	expect(writes).toContainEqual({ path: '/blocks/7', method: 'DELETE' });
});

test('the blocks stay when their pattern could not be deleted', async () => {
	const { text, ...actions } = open(shown, () => Promise.reject(new Error('offline')));
	await actions.__experimentalDeleteReusableBlock(7);
	expect(text()).toBe(shown);
});

test('what is typed while a pattern is saved stays in the post', async () => {
	const { ids, text, blocks, ...actions } = open(post('One'));
	// Not awaited yet, so that the block changes while the request is under way.
	const saving = actions.__experimentalConvertBlocksToReusable(ids);
	blocks.updateBlockAttributes(ids[0]!, { content: 'One more' });
	await saving;
	// The saved pattern holds only 'One'. Putting it in the block's place would lose ' more', so
	// the paragraph is expected to stay.
	expect(text()).toBe(post('One more'));
});
