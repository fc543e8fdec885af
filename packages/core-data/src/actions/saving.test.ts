import { createRegistry, defaultRegistry } from '@veltrane/data';
import { type FetchOptions, setFetchHandler } from '@veltrane/fetch';
import { expect, test, vi } from 'vitest';
import type { EntityRecord } from '../entities/types';
import { unlock } from '../lock-unlock';
import { store } from '../store';
import type { Args } from './thunk';
import { prePersistPostType } from '../entities/pre-persist-post-type';

type Answer = (request: FetchOptions) => unknown;

/**
 * Answers like a server that stores whatever was sent. The title comes back in its raw and its rendered form.
 */
const echo: Answer = ({ path, data }) => {
	const { title, ...fields } = (data ?? {}) as EntityRecord;
	const id = Number(path!.split('/').at(-1)) || 99;
	return { id, ...fields, ...(title && { title: { raw: title, rendered: `<b>${title}</b>` } }) };
};

const READS: Record<string, unknown> = {
	'/vt/v2/types/post?context=edit': { slug: 'post', rest_base: 'posts' },
	'/vt/v2/posts/5/autosaves?context=edit': [],
	'/vt/v2/users/me': { id: 2 },
};

/** Creates a store with a post, and a server that records the requests that write something. */
function createSite(answer: Answer = echo, reads = READS) {
	const registry = createRegistry([store], defaultRegistry);
	const select = unlock<Args['select']>(registry.select(store));
	const dispatch = unlock<Args['dispatch']>(registry.dispatch(store));
	const writes: FetchOptions[] = [];
	setFetchHandler(async (request) => {
		if ((request.method ?? 'GET') === 'GET') {
			return reads[request.path!];
		}
		writes.push(request);
		return answer(request);
	});
	dispatch.addEntities([
		{
			kind: 'postType',
			name: 'post',
			baseURL: '/vt/v2/posts',
			transientEdits: { blocks: true },
			mergedEdits: { meta: true },
			rawAttributes: ['title'],
			__unstablePrePersist: prePersistPostType,
		},
		{ kind: 'root', name: 'draft', baseURL: '/drafts', __experimentalNoFetch: true },
	]);
	const post = { id: 5, type: 'post', status: 'draft', title: { raw: 'Old' }, meta: { a: 1 } };
	dispatch.receiveEntityRecords('postType', 'post', post);
	return { select, dispatch, writes };
}

const POST = ['postType', 'post', 5] as const;

test.each<[string, (dispatch: Args['dispatch']) => Promise<unknown>, FetchOptions[]]>([
	[
		'a new record',
		(dispatch) => dispatch.saveEntityRecord('postType', 'post', { title: 'New' }),
		[{ method: 'POST', path: '/vt/v2/posts', data: { title: 'New' } }],
	],
	[
		'a record that the server knows',
		(dispatch) => dispatch.saveMedia({ id: 7, alt_text: 'A cat' }),
		[{ method: 'PUT', path: '/vt/v2/media/7', data: { id: 7, alt_text: 'A cat' } }],
	],
	[
		'a key that is a path',
		(dispatch) => dispatch.savePlugin({ plugin: 'a b/c?d' }),
		[{ method: 'PUT', path: '/vt/v2/plugins/a%20b/c%3Fd', data: { plugin: 'a b/c?d' } }],
	],
	[
		'a key that leads elsewhere',
		(dispatch) => dispatch.savePlugin({ plugin: 'x/../../users/1' }),
		[],
	],
	[
		'what was edited, but for what stays here',
		async (dispatch) => {
			dispatch.editEntityRecord(...POST, { meta: { b: 2 }, title: 'Old', blocks: [] });
			await dispatch.saveEditedEntityRecord(...POST);
		},
		[{ method: 'PUT', path: '/vt/v2/posts/5', data: { id: 5, meta: { a: 1, b: 2 } } }],
	],
	[
		'the result of a function',
		async (dispatch) => {
			const content = ({ blocks }: EntityRecord) => blocks.join('-');
			dispatch.editEntityRecord(...POST, { blocks: ['a', 'b'], content });
			await dispatch.saveEditedEntityRecord(...POST);
		},
		[{ method: 'PUT', path: '/vt/v2/posts/5', data: { id: 5, content: 'a-b' } }],
	],
	[
		'one edit of several',
		async (dispatch) => {
			dispatch.editEntityRecord(...POST, { meta: { b: 2, c: 3 }, title: 'New' });
			const items = [['meta', 'c']];
			await dispatch.__experimentalSaveSpecifiedEntityEdits(...POST, items);
		},
		[{ method: 'PUT', path: '/vt/v2/posts/5', data: { id: 5, meta: { c: 3 } } }],
	],
	[
		'a deletion',
		(dispatch) => dispatch.deleteEntityRecord(...POST, { force: true }),
		[{ method: 'DELETE', path: '/vt/v2/posts/5?force=true' }],
	],
	[
		'records that have no place at the server, or none that is known',
		async (dispatch) => {
			await dispatch.saveEntityRecord('root', 'draft', { id: 1 });
			await dispatch.deleteEntityRecord('root', 'unheard-of', 1);
		},
		[],
	],
])('what is sent: %s', async (_what, write, requests) => {
	const { dispatch, writes } = createSite();
	await write(dispatch);
	expect(writes).toEqual(requests);
});

test('a save settles the edits that it sent, and no others', async () => {
	let respond = () => {};
	const { select, dispatch } = createSite(
		(request) => new Promise((resolve) => (respond = () => resolve(echo(request)))),
	);
	dispatch.editEntityRecord(...POST, { title: 'Sent', excerpt: 'sent' });
	const saving = dispatch.saveEditedEntityRecord(...POST);
	await expect.poll(() => select.isSavingEntityRecord(...POST)).toBe(true);
	dispatch.editEntityRecord(...POST, { title: 'Typed since' });
	respond();
	await saving;
	expect(select.getEntityRecordEdits(...POST)).toEqual({ title: 'Typed since' });
	expect(select.getRawEntityRecord(...POST)).toMatchObject({ title: 'Sent', excerpt: 'sent' });
	dispatch.undo();
	expect(select.getEditedEntityRecord(...POST)).toMatchObject({ title: 'Sent' });
});

test('what is written back to its former value during a save stays so', async () => {
	const { select, dispatch } = createSite((request) => {
		dispatch.editEntityRecord(...POST, { title: 'Old' });
		return echo(request);
	});
	dispatch.editEntityRecord(...POST, { title: 'New' });
	await dispatch.saveEditedEntityRecord(...POST);
	expect(select.getEditedEntityRecord(...POST)).toMatchObject({ title: 'Old' });
	expect(select.hasEditsForEntityRecord(...POST)).toBe(true);
});

test('what somebody goes back to while saves wait for each other stays so', async () => {
	const { select, dispatch, writes } = createSite();
	const saves = ['A', 'B'].map((title) => {
		dispatch.editEntityRecord(...POST, { title });
		return dispatch.saveEntityRecord('postType', 'post', { id: 5, title });
	});
	dispatch.editEntityRecord(...POST, { title: 'A' });
	await Promise.all(saves);
	expect(writes.map(({ data }) => (data as EntityRecord).title)).toEqual(['A', 'B']);
	expect(select.getEditedEntityRecord(...POST)).toMatchObject({ title: 'A' });
	expect(select.hasEditsForEntityRecord(...POST)).toBe(true);
});

test('what was written last is what stays, however long earlier writing takes', async () => {
	const log: string[] = [];
	const { dispatch, writes } = createSite(async (request) => {
		const name = `${request.method} ${(request.data as EntityRecord)?.title ?? ''}`;
		log.push(`${name} begins`);
		await new Promise((resolve) => setTimeout(resolve, 9 - 3 * writes.length));
		log.push(`${name} ends`);
		return echo(request);
	});
	await Promise.all([
		dispatch.saveEntityRecord('postType', 'post', { id: 5, title: 'A' }),
		dispatch.saveEntityRecord('postType', 'post', { id: '5', title: 'B' }),
		dispatch.deleteEntityRecord(...POST),
	]);
	expect(log).toEqual(
		['PUT A', 'PUT B', 'DELETE '].flatMap((name) => [`${name} begins`, `${name} ends`]),
	);
});

const refusal = new Error('refused');
const refuse = () => Promise.reject(refusal);

test('a failure stays with the record, and is thrown only at those who ask for it', async () => {
	const { select, dispatch } = createSite(refuse);
	dispatch.editEntityRecord(...POST, { title: 'New' });
	expect(await dispatch.saveEditedEntityRecord(...POST)).toBeUndefined();
	expect(select.getLastEntitySaveError(...POST)).toBe(refusal);
	expect(select.getEditedEntityRecord(...POST)).toMatchObject({ title: 'New' });
	const options = { throwOnError: true };
	await expect(dispatch.saveEditedEntityRecord(...POST, options)).rejects.toBe(refusal);
	expect(select.isSavingEntityRecord(...POST)).toBe(false);

	expect(await dispatch.deleteEntityRecord(...POST)).toBe(false);
	expect(select.getLastEntityDeleteError(...POST)).toBe(refusal);
	await expect(dispatch.deleteEntityRecord(...POST, {}, options)).rejects.toBe(refusal);
	expect(select.getEntityRecord(...POST)).toBeDefined();
});

test('a caller’s own way to the server needs no other, also after it has failed once', async () => {
	const { select, dispatch, writes } = createSite();
	const page = ['postType', 'page', 7] as const;
	const config = { kind: 'postType', name: 'page', baseURL: '/vt/v2/pages' };
	dispatch.addEntities([{ ...config, accessFields: ['status'] }]);
	dispatch.receiveEntityRecords('postType', 'page', { id: 7, status: 'draft' });
	dispatch.editEntityRecord(...page, { title: 'New' });
	const send = vi.fn(async (asked: FetchOptions) => echo(asked)).mockRejectedValueOnce(refusal);
	await dispatch.saveEditedEntityRecord(...page, { __unstableFetch: send });
	expect(select.getLastEntitySaveError(...page)).toBe(refusal);
	await dispatch.saveEditedEntityRecord(...page, { __unstableFetch: send });
	expect(select.getLastEntitySaveError(...page)).toBeUndefined();
	const request = { method: 'PUT', path: '/vt/v2/pages/7', data: { id: 7, title: 'New' } };
	expect([send.mock.calls, writes]).toEqual([[[request], [request]], []]);
});

test.each([null, '', '<!doctype html>', 5, [], {}])(
	'a save that is answered with %j has failed',
	async (answer) => {
		const { select, dispatch } = createSite(() => answer);
		dispatch.editEntityRecord(...POST, { title: 'New' });
		for (const isAutosave of [false, true]) {
			expect(await dispatch.saveEditedEntityRecord(...POST, { isAutosave })).toBeUndefined();
			expect(select.getLastEntitySaveError(...POST)).toMatchObject({
				message: expect.stringContaining('JSON'),
			});
		}
		expect(select.getEntityRecordEdits(...POST)).toEqual({ title: 'New' });
	},
);

test('a text that can’t be written ends the save before it begins, and the next one can go on', async () => {
	const { select, dispatch, writes } = createSite();
	const fail = () => {
		throw refusal;
	};
	const saving = dispatch.saveEntityRecord('postType', 'post', { id: 5, content: fail });
	await expect(saving).rejects.toBe(refusal);
	expect([writes, select.getLastEntitySaveError(...POST)]).toEqual([[], undefined]);
	await dispatch.saveEntityRecord('postType', 'post', { id: 5, title: 'Next' });
	expect(writes).toHaveLength(1);
});

test.each([
	['beside the record', { id: 31, parent: 5, author: 2 }, 'Old', READS],
	['into the record', { id: 5, title: { raw: 'Auto' } }, 'Auto', READS],
	['where earlier ones can’t be had', { id: 31, parent: 5, author: 2 }, 'Old', {}],
])('an autosave %s', async (_where, answer, title, reads) => {
	const { select, dispatch, writes } = createSite(() => answer, reads);
	dispatch.editEntityRecord(...POST, { title: 'Auto', sticky: true, status: 'publish' });
	await dispatch.saveEditedEntityRecord(...POST, { isAutosave: true });
	expect(select.getLastEntitySaveError(...POST)).toBeUndefined();
	expect(writes).toEqual([
		{
			method: 'POST',
			path: '/vt/v2/posts/5/autosaves',
			data: { status: 'draft', title: 'Auto', meta: { a: 1 } },
		},
	]);
	expect(select.getRawEntityRecord(...POST)).toMatchObject({ title, status: 'draft' });
	const edited = { title: 'Auto', sticky: true, status: 'publish' };
	expect(select.getEditedEntityRecord(...POST)).toMatchObject(edited);
});

test('an autosave makes a draft of a post that the site has only begun', async () => {
	const { select, dispatch, writes } = createSite(({ data }) => ({
		id: 5,
		...(data as EntityRecord),
	}));
	dispatch.receiveEntityRecords('postType', 'post', { id: 5, status: 'auto-draft' });
	dispatch.editEntityRecord(...POST, { title: 'Auto' });
	await dispatch.saveEditedEntityRecord(...POST, { isAutosave: true });
	expect(writes).toMatchObject([{ data: { status: 'draft', title: 'Auto' } }]);
	expect(select.getRawEntityRecord(...POST)).toMatchObject({ status: 'draft', title: 'Auto' });
});

test('an autosave edits nothing, so that it calls for no other', async () => {
	const { select, dispatch } = createSite(() => ({ id: 31, parent: 5 }));
	dispatch.editEntityRecord(...POST, { content: () => 'Text' });
	const edits = select.getReferenceByDistinctEdits();
	const record = { id: 5, content: 'Text' };
	await dispatch.saveEntityRecord('postType', 'post', record, { isAutosave: true });
	expect(select.getReferenceByDistinctEdits()).toBe(edits);
});

test.each([
	['nothing was saved since, its texts', '2026-05-01T12:00:09', 'Autosaved'],
	['the post was saved since, those of the post', '2026-05-01T12:00:01', 'Saved'],
])('an autosave holds beside the edits, when %s', async (_when, modified_gmt, content) => {
	const last = { id: 31, author: 2, modified_gmt, content: 'Autosaved' };
	const { select, dispatch, writes } = createSite(() => last, {
		...READS,
		'/vt/v2/posts/5/autosaves?context=edit': [last],
	});
	const saved = { id: 5, content: 'Saved', modified_gmt: '2026-05-01T12:00:05' };
	dispatch.receiveEntityRecords('postType', 'post', saved);
	await expect.poll(() => select.getCurrentUser().id).toBe(2);
	await dispatch.saveEntityRecord(
		'postType',
		'post',
		{ id: 5, title: 'New' },
		{ isAutosave: true },
	);
	expect(writes).toMatchObject([{ data: { title: 'New', content } }]);
});

test('a batch may write to one record twice, and fails only when all of it has ended', async () => {
	const { dispatch, writes } = createSite(echo);
	const results = await dispatch.__experimentalBatch([
		({ saveEntityRecord }) => saveEntityRecord('postType', 'post', { id: 5, title: 'A' }),
		({ saveEntityRecord }) => saveEntityRecord('postType', 'post', { id: 5, title: 'B' }),
		({ deleteEntityRecord }) => deleteEntityRecord('postType', 'post', 6),
	]);
	expect(results).toMatchObject([{ title: { raw: 'A' } }, { title: { raw: 'B' } }, { id: 6 }]);
	const failing = dispatch.__experimentalBatch([
		() => Promise.reject(refusal),
		({ saveEntityRecord }) => saveEntityRecord('postType', 'post', { id: 5, title: 'C' }),
	]);
	await expect(failing).rejects.toBe(refusal);
	expect(writes).toHaveLength(4);
});

test('a text stays as it was written, whatever the site makes of it', async () => {
	const shorten: Answer = ({ data }) => {
		const { title = 'Tides of the ' } = data as EntityRecord;
		return { id: 5, title: { raw: title.replace('<b>', '').trim(), rendered: '' } };
	};
	const { select, dispatch } = createSite(shorten);
	const save = async (edits: EntityRecord) => {
		dispatch.editEntityRecord(...POST, edits);
		await dispatch.saveEditedEntityRecord(...POST);
		const { title } = select.getEditedEntityRecord(...POST) as EntityRecord;
		return [title, select.hasEditsForEntityRecord(...POST)];
	};
	expect(await save({ title: 'Tides of the <b>' })).toEqual(['Tides of the <b>', false]);
	expect(await save({ title: 'Tides of the ' })).toEqual(['Tides of the ', false]);
	expect(await save({ status: 'pending' })).toEqual(['Tides of the ', false]);
	expect(await save({ title: 'Tides of the' })).toEqual(['Tides of the', false]);
});
