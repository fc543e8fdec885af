import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { serialize } from '@veltrane/blocks';
import { registerTestBlocks } from '@veltrane/blocks/testing';
import { type EntityRecord, prepareContent, store as coreStore } from '@veltrane/core-data';
import { createRegistry } from '@veltrane/data';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { installHost } from '@veltrane/host';
import { store as noticesStore } from '@veltrane/notices';
import { store as preferencesStore } from '@veltrane/preferences';
import { beforeAll, expect, it, vi } from 'vitest';
import { store as editorStore } from '../store';
import { type HandedOver, handOver } from './hand-over';
import { openPost } from './open-post';

const provideToNative_Html = vi.fn();

beforeAll(() => {
	registerTestBlocks();
	installHost({ provideToNative_Html, editorDidAutosave() {} });
});

const paragraph = (text: string) => `<!-- vt:paragraph -->\n<p>${text}</p>\n<!-- /vt:paragraph -->`;

const createPost = (text: string, type = 'post'): EntityRecord => ({
	id: 1,
	type,
	status: 'draft',
	title: { raw: text },
	content: { raw: prepareContent(paragraph(text)) },
	meta: [],
});

function createEditor() {
	const registry = createRegistry([
		coreStore,
		blockEditorStore,
		editorStore,
		noticesStore,
		preferencesStore,
	]);
	const { getEditorBlocks, hasEditorUndo } = registry.select(editorStore);
	const { editPost, resetEditorBlocks } = registry.dispatch(editorStore);
	return {
		registry,
		open: (post: EntityRecord, options = {}) =>
			openPost(registry, { post, settings: {}, ...options }),
		write(text: string) {
			editPost({ title: text });
			const [block] = getEditorBlocks();
			resetEditorBlocks([{ ...block!, attributes: { content: text } }]);
		},
		read: () => serialize(getEditorBlocks()),
		hasEditorUndo,
	};
}

it.each(['post', 'page', 'recipe'])('opens and changes a post of the type %s', (type) => {
	const { registry, open, write, read } = createEditor();
	open(createPost('One', type));
	expect(read()).toBe(paragraph('One'));
	write('Two');
	expect(registry.select(editorStore).getCurrentPostType()).toBe(type);
	expect(read()).toBe(paragraph('Two'));
});

it('leaves nothing of the last post behind, unless it goes on with it after a failure', () => {
	const { open, write, read, hasEditorUndo } = createEditor();
	const close = open(createPost('One'));
	write('Changed');
	close();
	open(createPost('One'), { recovery: true });
	expect(read()).toBe(paragraph('Changed'));
	expect(hasEditorUndo()).toBe(true);

	open(createPost('Two'));
	expect(read()).toBe(paragraph('Two'));
	expect(hasEditorUndo()).toBe(false);
});

it("forgets the last post's notices, list settings and records, unless it goes on with it", () => {
	const { registry, open } = createEditor();
	const core = registry.select(coreStore);
	const getLeft = () => [
		registry.select(noticesStore).getNotices().length,
		registry.select(blockEditorStore).getBlockListSettings('list'),
		core.hasFinishedResolution('getEntityRecord', ['root', 'media', 12]),
		core.hasEntityRecords('root', 'media'),
	];
	open(createPost('One'));
	registry.dispatch(noticesStore).createSuccessNotice('Saved', { type: 'snackbar' });
	registry.dispatch(blockEditorStore).updateBlockListSettings('list', { templateLock: 'all' });
	registry.dispatch(coreStore).receiveEntityRecords('root', 'media', [{ id: 12 }], {});
	registry.dispatch(coreStore).finishResolution('getEntityRecord', ['root', 'media', 12]);

	open(createPost('One'), { recovery: true });
	expect(getLeft()).toEqual([1, { templateLock: 'all' }, true, true]);
	open(createPost('Two'));
	expect(getLeft()).toEqual([0, undefined, false, false]);
});

it('stays open when the post before it is closed late', () => {
	const { registry, open, read } = createEditor();
	const closeFirst = open(createPost('One'));
	const closeSecond = open(createPost('Two'));
	closeFirst();
	expect(read()).toBe(paragraph('Two'));
	closeSecond();
	expect(registry.select(editorStore).__unstableIsEditorReady()).toBe(false);
});

it('hands over the text as it is typed, and the blocks where there is no field', () => {
	const { registry, open } = createEditor();
	open(createPost('One'));
	registry.dispatch(editorStore).switchEditorMode('text');
	const known = { title: 'One', html: paragraph('One') };
	const given = { html: known.html, written: known.html };
	expect(handOver(registry, known, given)).toBe(known);
	expect(provideToNative_Html).toHaveBeenLastCalledWith(
		known.html,
		'One',
		false,
		expect.objectContaining({ wordCount: 1 }),
	);

	addFilter('native.persist-html', 'test', () => 'one two');
	expect(handOver(registry, known, given)).toEqual({ title: 'One', html: 'one two' });
	removeFilter('native.persist-html', 'test');
	expect(provideToNative_Html).toHaveBeenLastCalledWith(
		'one two',
		'One',
		true,
		expect.objectContaining({ wordCount: 2 }),
	);
});

it('leaves a post as the host has it until somebody changes a block: then all are of today', () => {
	const { registry, open } = createEditor();
	const { editPost, resetEditorBlocks, switchEditorMode, undo } = registry.dispatch(editorStore);
	const { getEditedPostContent, getEditorBlocks } = registry.select(editorStore);
	const earlier = (text: string) => paragraph(text).replaceAll('vt:paragraph', 'vt:text');
	const html = `${earlier('One')}\n${paragraph('Two')}`;
	const written = prepareContent(html);
	open({ ...createPost(''), content: { raw: written } });
	let known: HandedOver = { title: '', html };
	const ask = () => {
		known = handOver(registry, known, { html, written });
		return provideToNative_Html.mock.lastCall!.slice(0, 3);
	};
	expect(ask()).toEqual([html, '', false]);
	addFilter('native.persist-html', 'test', () => getEditedPostContent());
	switchEditorMode('text');
	expect(ask()).toEqual([html, '', false]);
	switchEditorMode('visual');
	removeFilter('native.persist-html', 'test');
	editPost({ title: 'New' });
	expect(ask()).toEqual([html, 'New', true]);

	const [first, second] = getEditorBlocks();
	resetEditorBlocks([first!, { ...second!, attributes: { content: 'Three' } }]);
	undo();
	expect(ask()).toEqual([html, 'New', false]);
	resetEditorBlocks([first!, { ...second!, attributes: { content: 'Three' } }]);
	expect(ask()).toEqual([`${paragraph('One')}\n\n${paragraph('Three')}`, 'New', true]);
	expect(ask()[2]).toBe(false);
});

it('hands over a post of which only the title has changed as a changed one', () => {
	const { registry, open } = createEditor();
	open(createPost('Old'));
	registry.dispatch(editorStore).editPost({ title: 'New' });
	const known = { title: 'Old', html: paragraph('Old') };
	const given = { html: known.html, written: known.html };
	expect(handOver(registry, known, given)).toEqual({ ...known, title: 'New' });
	expect(provideToNative_Html.mock.lastCall?.slice(0, 3)).toEqual([known.html, 'New', true]);
});

it("tells of a post's newer autosave only until the next post is opened", () => {
	const { registry, open } = createEditor();
	const { getNotices } = registry.select(noticesStore);
	open(createPost('One'), { settings: { autosave: { editLink: '/one' } } });
	expect(getNotices()).toMatchObject([{ id: 'autosave-exists' }]);
	open(createPost('Two'));
	expect(getNotices()).toEqual([]);
});
