import { createBlock } from '@veltrane/blocks';
import { processorTime, registerTestBlocks } from '@veltrane/blocks/testing';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { setFetchHandler } from '@veltrane/fetch';
import { createSyncProvider } from '@veltrane/sync';
import { RichTextData } from '@veltrane/rich-text';
import { afterEach, expect, test, vi } from 'vitest';
import { Doc, applyUpdate, encodeStateAsUpdate } from 'yjs';
import { postSync } from '../entities/sync-config';
import type { EntityConfig } from '../entities/types';
import { store } from '../store';
import { loadSyncProvider } from './load-provider';
import { editText, fillText, insertAlike, readStretches, toPieces } from './shared-text';

const documents = new Map<string, Doc>();

// The provider neither stores the documents nor connects them to other copies.
vi.mock('./load-provider', () => {
	const provider = createSyncProvider(async (id, type, document) => {
		documents.set(`${type} ${id}`, document);
		return () => {};
	});
	return { loadSyncProvider: async () => provider };
});

registerTestBlocks();

const BASE = ['root', '__unstableBase', undefined] as const;

const SHARING = { __experimentalEnableSync: true, IS_TESSARO_PLUGIN: true };

function openSite(page: object) {
	Object.assign(globalThis, { __experimentalEnableSync: false, IS_TESSARO_PLUGIN: false }, page);
	const requests: unknown[] = [];
	setFetchHandler(async ({ path }) => {
		requests.push(path);
		return { name: 'Quay', url: 'https://quay.test' };
	});
	const registry = createRegistry([store], defaultRegistry);
	return {
		select: registry.select(store),
		resolveSelect: registry.resolveSelect(store),
		dispatch: registry.dispatch(store),
		requests,
	};
}

const settle = () => new Promise((resolve) => setTimeout(resolve, 5));

afterEach(() => {
	Object.assign(globalThis, { __experimentalEnableSync: undefined, IS_TESSARO_PLUGIN: undefined });
});

test('a shared record and its edits come from the document, and are no steps for undo', async () => {
	const { select, dispatch } = openSite(SHARING);
	select.getEntityRecord(...BASE);
	await settle();
	expect(select.getEntityRecord(...BASE)).toEqual({ name: 'Quay', url: 'https://quay.test' });
	dispatch.editEntityRecord(...BASE, { name: 'Pier' });
	await settle();
	expect(select.getEditedEntityRecord(...BASE)).toMatchObject({ name: 'Pier' });
	expect(select.hasUndo()).toBe(false);
	dispatch.editEntityRecord(...BASE, { name: 'Quay' });
	await settle();
	expect(select.hasEditsForEntityRecord(...BASE)).toBe(false);
});

const postEntity: EntityConfig = {
	kind: 'postType',
	name: 'post',
	baseURL: '/posts',
	transientEdits: { blocks: true, selection: true },
	syncConfig: {
		...postSync,
		fetch: async (id) => ({ id: Number(id), title: 'Quay', password: 'secret' }),
	},
	syncObjectType: 'postType/Post',
	getSyncObjectId: String,
};

async function openPost(id: number) {
	const { select, dispatch } = openSite(SHARING);
	const post = ['postType', 'post', id] as const;
	dispatch.addEntities([postEntity]);
	select.getEntityRecord(...post);
	await settle();
	return { select, dispatch, post };
}

test('a post that came with a list is shared once it is opened', async () => {
	const { select, dispatch } = openSite(SHARING);
	setFetchHandler(async () => [{ id: 4, title: 'Listed' }]);
	dispatch.addEntities([postEntity]);
	select.getEntityRecords('postType', 'post');
	await expect.poll(() => select.getEntityRecords('postType', 'post')).toHaveLength(1);
	select.getEntityRecord('postType', 'post', 4);
	await expect.poll(() => documents.has('postType/Post--edit 4')).toBe(true);
});

test('whoever waits for a shared post that this browser has never had gets it, or the site’s error', async () => {
	const registry = openSite(SHARING);
	let failures = 0;
	const slow = async (id: string) => {
		await settle();
		if (id === '6' || (id === '7' && failures++ === 0)) throw new Error('down');
		return { id: Number(id), title: 'Quay', content: '' };
	};
	registry.dispatch.addEntities([{ ...postEntity, syncConfig: { ...postSync, fetch: slow } }]);
	setFetchHandler(() => Promise.reject(new Error('down')));
	const load = (id: number) => registry.resolveSelect.getEntityRecord('postType', 'post', id);
	expect(await load(5)).toMatchObject({ title: 'Quay' });
	await expect(load(6)).rejects.toThrow('down');

	// The site answers only once it is asked again. What is typed then is shared all the same.
	expect(await load(7)).toMatchObject({ title: 'Quay' });
	const blocks = [createBlock('core/paragraph', { content: 'Typed' })];
	registry.dispatch.editEntityRecord('postType', 'post', 7, { blocks });
	const shared = encodeStateAsUpdate(documents.get('postType/Post--edit 7')!);
	expect(Buffer.from(shared).toString()).toContain('Typed');
});

test('a post’s password is known here and in no document', async () => {
	const { select, dispatch, post } = await openPost(3);
	expect(select.getRawEntityRecord(...post)).toMatchObject({ title: 'Quay', password: 'secret' });
	dispatch.editEntityRecord(...post, { title: 'Pier', password: 'other' });
	expect(select.getEditedEntityRecord(...post)).toMatchObject({ title: 'Pier', password: 'other' });
	const shared = ['postType/Post 3', 'postType/Post--edit 3'].map((name) =>
		postSync.fromCRDTDoc(documents.get(name)!),
	);
	expect(shared).toEqual([{ id: 3, title: 'Quay' }, { title: 'Pier' }]);
});

test('blocks that are typed into stay the same ones, while others edit the post too', async () => {
	const { select, dispatch, post } = await openPost(1);
	const blocks = [createBlock('core/paragraph', { content: 'Typed' })];
	dispatch.editEntityRecord(...post, { blocks, selection: 'here' });
	expect(select.getEntityRecordEdits(...post)).toEqual({ blocks, selection: 'here' });
	await settle();
	const provider = await loadSyncProvider();
	await provider.update('postType/Post--edit', '1', { title: 'Theirs', selection: 'there' });
	const { title, ...edits } = select.getEntityRecordEdits(...post)!;
	expect([title, edits.blocks === blocks, edits.selection]).toEqual(['Theirs', true, 'here']);
	expect(edits.content(edits)).toContain('<p>Typed</p>');

	// A text that was saved must not become an edit again when somebody else changes the record.
	const __unstableFetch = async ({ data }: { data?: unknown }) => data;
	await dispatch.saveEditedEntityRecord(...post, { __unstableFetch });
	await settle();
	await provider.update('postType/Post--edit', '1', { excerpt: 'Theirs' });
	expect(select.getEditedEntityRecord(...post)).toMatchObject({ title: 'Theirs', blocks });
	expect(select.getEntityRecordNonTransientEdits(...post)).toEqual({ excerpt: 'Theirs' });
});

test('what is typed while somebody else saves is still to be saved, everywhere', async () => {
	const { select, dispatch, post } = await openPost(2);
	dispatch.editEntityRecord(...post, { title: 'Saved' });
	const mine = documents.get('postType/Post--edit 2')!;
	const theirs = new Doc();
	// If two people set a field at the same time, the value of the one with the greater number is kept.
	theirs.clientID = 2 ** 32 - 1;
	applyUpdate(theirs, encodeStateAsUpdate(mine));
	postSync.applyChangesToDoc(theirs, { title: undefined });
	dispatch.editEntityRecord(...post, { title: 'Typed' });
	applyUpdate(mine, encodeStateAsUpdate(theirs));
	applyUpdate(theirs, encodeStateAsUpdate(mine));
	expect(select.getEditedEntityRecord(...post)).toMatchObject({ title: 'Typed' });
	expect(postSync.fromCRDTDoc(theirs)).toEqual({ title: 'Typed' });
});

test('a word that takes another one’s place stays whole when somebody else deletes that one', () => {
	const [mine, theirs] = [new Doc(), new Doc()];
	fillText(mine.getText(), 'The boats');
	applyUpdate(theirs, encodeStateAsUpdate(mine));
	editText(readStretches(mine.getText()), ['The boats'], 'The birds');
	editText(readStretches(theirs.getText()), ['The boats'], 'The ');
	applyUpdate(mine, encodeStateAsUpdate(theirs));
	expect(mine.getText().toString()).toBe('The birds');
});

test.each([
	['Late gulls', 'gulls', 'Grey gulls', 'Grey gulls'],
	['Ebb at six', 'Ebb at noon', 'Ebb at', 'Ebb at noon'],
	['The boats', 'The boots', 'The birds', 'The boots birds'],
	['Ebb – six', 'Ebb', 'Ebb – six sharp', 'Ebb sharp'],
	['Ebb. The old pier in May', 'Ebb. The gulls in fog', 'Ebb. ', 'Ebb. The gulls in fog'],
	['Ebb. The old pier in May', 'Ebb.', 'Ebb. The gulls in fog', 'Ebb. The gulls in fog'],
	['Ebb. The old pier in May', 'Ebb. The old pier in fog', 'Ebb. ', 'Ebb. fog'],
])(
	'words stay whole and apart where somebody makes "%s" "%s", and others have made it "%s"',
	(from, to, theirs, expected) => {
		const edit = (bring?: Parameters<typeof editText>[3]) => {
			const text = new Doc().getText();
			text.insert(0, theirs);
			editText(readStretches(text), [from], to, bring);
			return text.toString();
		};
		const bringing = edit((text, index, pieces) => text.insert(index, pieces.join('')));
		expect([edit(), bringing]).toEqual([expected, expected]);
	},
);

test.each([
	['Ebb six', 'Ebb seven', 'Ebb seven six'],
	['Ebb at six', 'Ebb at seven', 'Ebb at seven six'],
	['Ebb at six', 'Ebb at six, then', 'Ebb at six, then'],
	['Old Ebb', 'Odd Ebb', 'Ebb Odd Old'],
	['Ebb <b>now</b>', 'Ebb <b>now</b> then', 'Ebb <b>now</b> then'],
])('"%s" and "%s", which two people bring at once, have each word once', (one, other, expected) => {
	const documents = [new Doc(), new Doc()] as const;
	fillText(documents[0].getText(), 'Ebb');
	applyUpdate(documents[1], encodeStateAsUpdate(documents[0]));
	for (const [index, to] of [one, other].entries()) {
		const document = documents[index]!;
		editText(readStretches(document.getText()), ['Ebb'], to, (text, ...added) =>
			insertAlike(document, '', text, ...added),
		);
	}
	applyUpdate(documents[0], encodeStateAsUpdate(documents[1]));
	const text = readStretches(documents[0].getText()).flatMap(({ pieces }) => pieces);
	expect(text.join('').split(' ').sort()).toEqual(expected.split(' ').sort());
});

test.each(['<a', '<a "\'', '<a <!-- '])(
	'a text with many %s that never end is read at once',
	(tag) => {
		expect(processorTime(() => toPieces(tag.repeat(50_000)))).toBeLessThan(2000);
	},
);

test('others get the texts inside a table', () => {
	const [mine, theirs] = [new Doc(), new Doc()];
	const content = RichTextData.fromHTMLString('<em>Pier</em>');
	const body = [{ cells: [{ content, tag: 'td' }] }];
	const blocks = [{ ...createBlock('core/paragraph'), name: 'core/table', attributes: { body } }];
	postSync.applyChangesToDoc(mine, { blocks });
	applyUpdate(theirs, encodeStateAsUpdate(mine));
	expect(postSync.fromCRDTDoc(theirs).blocks[0].attributes).toEqual({
		body: [{ cells: [{ content: '<em>Pier</em>', tag: 'td' }] }],
	});
});

test('an edit of a record that isn’t shared yet is not lost', async () => {
	const { select, dispatch } = openSite(SHARING);
	dispatch.editEntityRecord('root', 'postType', 'post', { name: 'Story' });
	await settle();
	expect(select.getEntityRecordEdits('root', 'postType', 'post')).toEqual({ name: 'Story' });
	expect(select.hasUndo()).toBe(true);
});

test.each([
	[{}, 1],
	[{ IS_TESSARO_PLUGIN: true }, 1],
	[{ __experimentalEnableSync: true }, 0],
])('edits stay here on a page that says %j', async (page, requestCount) => {
	const { select, dispatch, requests } = openSite(page);
	select.getEntityRecord(...BASE);
	await settle();
	expect(requests).toHaveLength(requestCount);
	dispatch.editEntityRecord(...BASE, { name: 'Pier' });
	expect(select.getEditedEntityRecord(...BASE)).toMatchObject({ name: 'Pier' });
	expect(select.hasUndo()).toBe(true);
});
