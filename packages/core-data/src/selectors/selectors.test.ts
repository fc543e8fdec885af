import { createRegistry } from '@veltrane/data';
import { setFetchHandler } from '@veltrane/fetch';
import { beforeEach, expect, test } from 'vitest';
import type { Args } from '../actions/thunk';
import { unlock } from '../lock-unlock';
import { store } from '../store';

let select: Args['select'];
let dispatch: Args['dispatch'];

beforeEach(() => {
	setFetchHandler(() => Promise.reject(new Error('refused')));
	const registry = createRegistry([store]);
	select = unlock(registry.select(store));
	dispatch = unlock(registry.dispatch(store));
	dispatch.addEntities([
		{
			kind: 'postType',
			name: 'post',
			rawAttributes: ['title', 'content'],
			transientEdits: { blocks: true },
			getTitle: ({ title }) => title,
			__unstable_rest_base: 'posts',
		},
	]);
});

const POST = ['postType', 'post', 3] as const;

test('a record of which only some fields came shows to those who ask for fields', () => {
	const query = { _fields: 'id,title.raw' };
	const post = { id: 3, title: { raw: 'A', rendered: 'B' }, status: 'draft' };
	dispatch.receiveEntityRecords('postType', 'post', post, query);
	expect(select.getEntityRecord(...POST)).toBeUndefined();
	expect(select.getEditedEntityRecord(...POST)).toBe(false);
	expect(select.getEntityRecord(...POST, {})).toEqual(post);
	const some = select.getEntityRecord(...POST, query);
	expect(some).toEqual({ id: 3, title: { raw: 'A' } });
	expect(select.getEntityRecord('postType', 'post', '3', { ...query })).toBe(some);
});

test('an edited record is its raw form with the edits, the same one until something changes', () => {
	const post = { id: 3, title: { raw: 'A', rendered: 'B' }, content: 'plain', date: { raw: 1 } };
	dispatch.receiveEntityRecords('postType', 'post', post);
	dispatch.editEntityRecord(...POST, { blocks: [], excerpt: 'x' });
	const edited = select.getEditedEntityRecord(...POST);
	expect(edited).toEqual({ ...post, title: 'A', blocks: [], excerpt: 'x' });
	dispatch.receiveEntityRecords('postType', 'post', { id: 4 });
	expect(select.getEditedEntityRecord(...POST)).toBe(edited);
	expect(select.getEntityRecordNonTransientEdits(...POST)).toEqual({ excerpt: 'x' });
});

test('the lists of what is edited and being saved name records that can be shown to the user', () => {
	dispatch.receiveEntityRecords('postType', 'post', [
		{ id: 3, title: 'Three' },
		{ id: 4, title: 'Four' },
	]);
	dispatch.editEntityRecord(...POST, { title: 'New' });
	dispatch.editEntityRecord('postType', 'post', 4, { blocks: [] });
	dispatch.editEntityRecord('postType', 'post', 5, { title: 'Never received' });
	const listed = [{ key: 3, title: 'New', name: 'post', kind: 'postType' }];
	expect(select.__experimentalGetDirtyEntityRecords()).toEqual(listed);
	expect(select.__experimentalGetEntitiesBeingSaved()).toEqual([]);
	const save = { kind: 'postType', name: 'post', recordId: 3, isAutosave: true };
	dispatch({ type: 'SAVE_ENTITY_RECORD_START', ...save });
	expect(select.__experimentalGetEntitiesBeingSaved()).toEqual(listed);
	expect(select.isAutosavingEntityRecord(...POST)).toBe(true);
});

test.each([
	[{ per_page: -1 }, undefined, 1],
	[{ per_page: 10 }, { totalItems: 25, totalPages: 9 }, 3],
	[{ per_page: 10 }, { totalItems: 0 }, 0],
	[{ search: 'x' }, { totalItems: 25, totalPages: 9 }, 9],
	[{ search: 'y' }, undefined, null],
])('the pages of %j with %j are %s', (query, totals, pages) => {
	dispatch.receiveEntityRecords('root', 'media', [], query, false, undefined, totals);
	expect(select.getEntityRecordsTotalPages('root', 'media', query)).toBe(pages);
});

test('permissions are found by what the user wants to do', () => {
	dispatch.receiveUserPermission('update/posts', true);
	dispatch.receiveUserPermission('update/posts/12', false);
	const update = (id?: number) => select.canUser('update', 'posts', id);
	expect([update(), update(0), update(12), update(13)]).toEqual([true, true, false, undefined]);
	expect(select.canUserEditEntityRecord('postType', 'post', 12)).toBe(false);
	expect(select.canUserEditEntityRecord('postType', 'film', 12)).toBe(false);
});

test('patterns are offered for their types of posts', () => {
	const patterns = [
		{ name: 'any' },
		{ name: 'page', postTypes: ['page'] },
		{ name: 'odd', postTypes: 'post' },
	];
	dispatch({ type: 'RECEIVE_BLOCK_PATTERNS', patterns });
	const names = (type: string) => select.getBlockPatternsForPostType(type).map(({ name }) => name);
	expect([names('post'), names('page')]).toEqual([['any'], ['any', 'page']]);
});

test('a preview that only links to its address is told from one that shows something', () => {
	const url = 'https://example.org/a';
	const isFallback = () => select.isPreviewEmbedFallback(url);
	expect(isFallback()).toBe(false);
	dispatch.receiveEmbedPreview(url, false);
	expect(isFallback()).toBe(false);
	dispatch.receiveEmbedPreview(url, { html: `<a href="${url}">${url}</a>` });
	expect(isFallback()).toBe(true);
});

test('the theme, and what belongs to it', () => {
	expect([select.getCurrentTheme(), select.getThemeSupports()]).toEqual([null, {}]);
	const theme = { stylesheet: 'harbour', theme_supports: { 'align-wide': true } };
	dispatch.receiveEntityRecords('root', 'theme', theme);
	dispatch.receiveCurrentTheme(theme);
	dispatch.__experimentalReceiveThemeBaseGlobalStyles('harbour', { version: 2 });
	expect(select.getThemeSupports()).toBe(theme.theme_supports);
	expect(select.__experimentalGetCurrentThemeBaseGlobalStyles()).toEqual({ version: 2 });
});
