/*
 * Runs the hooks that load records, collections and permissions against a real store and a fake
 * server. Each test gets a fresh registry and React root, and sets `answer` to decide what the
 * server replies. `draw` mounts a view around the hook under test and keeps each returned value,
 * so a test can check the first render, the last one and those between. The checks cover both what
 * is returned and whether objects and functions keep their identity between renders.
 */
import { type Registry, createRegistry, defaultRegistry } from '@veltrane/data';
import { RegistryProvider } from '@veltrane/data/react';
import { type FetchOptions, setFetchHandler } from '@veltrane/fetch';
import { addAction, removeAction } from '@veltrane/hooks';
import { act } from 'react';
import { type Root, createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { store } from '../store';
import {
	__experimentalUseEntityRecords,
	useEntityRecord,
	useEntityRecords,
	useResourcePermissions,
} from './index';

// React only supports `act` without warnings in an environment that sets this flag.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

let registry: Registry;
let root: Root;
let answer: (request: FetchOptions) => unknown;

beforeEach(() => {
	registry = createRegistry([store], defaultRegistry);
	root = createRoot(document.createElement('div'));
	// The handler looks up `answer` at each request, so a test can change the reply halfway
	// through.
	setFetchHandler(async (request) => answer(request));
	// Requests fail unless a test sets its own answer. The tests about the edited record and about
	// refused permissions rely on this.
	answer = () => Promise.reject(new Error('refused'));
});
afterEach(() => act(() => root.unmount()));

/** Renders a view that uses the hook, and collects what the hook returns in each render. */
async function draw<Result>(useHook: () => Result) {
	const results: Result[] = [];
	const View = () => {
		results.push(useHook());
		return null;
	};
	// `View` stays the same component across calls, so drawing again updates the mounted view
	// instead of replacing it. The async `act` lets promises settle and their renders finish
	// before it returns.
	const drawAgain = () =>
		act(async () =>
			root.render(
				<RegistryProvider value={registry}>
					<View />
				</RegistryProvider>,
			),
		);
	await drawAgain();
	return { results, drawAgain, last: () => results.at(-1)! };
}

test('a record is there at once when it was received, and is edited and saved', async () => {
	// Receiving the record directly does not count as loading it. The first render therefore has
	// the record with the status `IDLE`, and the request that follows fails and ends in `ERROR`.
	registry.dispatch(store).receiveEntityRecords('root', 'media', { id: 5, alt_text: 'Old' });
	const { results, last } = await draw(() => useEntityRecord('root', 'media', 5));
	expect(results[0]).toMatchObject({ record: { id: 5 }, status: 'IDLE', hasEdits: false });
	expect(last()).toMatchObject({ status: 'ERROR', hasResolved: true, isResolving: false });
	const { edit, save } = last();

	await act(async () => edit({ alt_text: 'New' }));
	expect(last()).toMatchObject({
		record: { alt_text: 'Old' },
		editedRecord: { alt_text: 'New' },
		hasEdits: true,
		edits: { alt_text: 'New' },
	});
	await act(async () => {
		await expect(save()).rejects.toThrow('refused');
		await expect(save({ throwOnError: false })).resolves.toBeUndefined();
	});
	// The server now echoes what it is sent, so the saved record shows that the request held the
	// key as well as the edit.
	answer = ({ data }) => data;
	await act(async () => expect(await save()).toEqual({ id: 5, alt_text: 'New' }));
	expect(last()).toMatchObject({ record: { alt_text: 'New' }, hasEdits: false });
	// Both functions are memoized by entity and key, so neither the edits nor the saves may change
	// their identity.
	expect([last().edit, last().save]).toEqual([edit, save]);
});

test('a collection is loaded once for equal queries', async () => {
	const requests: unknown[] = [];
	answer = ({ path }) => {
		requests.push(path);
		return [{ id: 1 }];
	};
	let query = { search: 'a' };
	const { results, drawAgain, last } = await draw(() => useEntityRecords('root', 'menu', query));
	// A set keeps the order in which values first appear, so repeated renders with one status
	// collapse into a single entry.
	const statuses = new Set(results.map(({ status }) => status));
	expect([...statuses]).toEqual(['IDLE', 'RESOLVING', 'SUCCESS']);
	const { records } = last();
	expect(records).toEqual([{ id: 1 }]);

	// This is a new object with the same content. The hook compares queries by their serialized
	// form, so it must neither send a request nor return another list.
	query = { search: 'a' };
	await drawAgain();
	expect(last().records).toBe(records);
	expect(requests).toHaveLength(1);
	query = { search: 'b' };
	await drawAgain();
	expect(requests).toHaveLength(2);
});

// An options object without `enabled` also turns the hooks off. Only leaving out the whole
// argument turns them on.
test.each([{ enabled: false }, {}])('hooks that are off read nothing: %j', async (options) => {
	const request = vi.fn();
	answer = request;
	const { drawAgain, results } = await draw(() => ({
		one: useEntityRecord('root', 'media', 5, options),
		many: useEntityRecords('root', 'media', undefined, options),
	}));
	await drawAgain();
	expect(request).not.toHaveBeenCalled();
	const [before, after] = results;
	expect(before).toEqual({
		one: {
			record: null,
			editedRecord: {},
			hasEdits: false,
			edits: {},
			edit: expect.any(Function),
			save: expect.any(Function),
		},
		many: { records: [], totalItems: null, totalPages: null },
	});
	// The empty values are shared constants. A new object or list in each render would look like a
	// change to whatever depends on it.
	expect(after!.one.editedRecord).toBe(before!.one.edits);
	expect(after!.many.records).toBe(before!.many.records);
});

test('permissions are a no until all of them are known', async () => {
	const allow = (methods: string) => ({ headers: new Headers({ allow: methods }) });
	// The route of the collection allows POST but the route of the record does not. `canCreate` is
	// thus true for record 5 only if creation is asked of the collection.
	answer = ({ path }) => allow(path === '/vt/v2/media' ? 'GET, POST' : 'GET, PUT');
	const all = await draw(() => useResourcePermissions('media'));
	expect(all.results[0]).toEqual({
		status: 'IDLE',
		isResolving: false,
		hasResolved: false,
		canCreate: false,
		canRead: false,
	});
	expect(all.last()).toMatchObject({ status: 'SUCCESS', canCreate: true, canRead: true });

	const one = await draw(() => useResourcePermissions('media', 5));
	expect(one.last()).toEqual({
		status: 'SUCCESS',
		isResolving: false,
		hasResolved: true,
		canCreate: true,
		canRead: true,
		canUpdate: true,
		canDelete: false,
	});
});

test('permissions that the server refuses to tell are a no', async () => {
	const { last } = await draw(() => useResourcePermissions('media', 5));
	// A failed check counts as resolved, so the summary reports `SUCCESS` and the missing answers
	// become false.
	expect(last()).toMatchObject({ status: 'SUCCESS', canCreate: false, canUpdate: false });
});

test('a former name of a hook says so once', async () => {
	const notices: unknown[] = [];
	addAction('deprecated', 'test/core-data', (feature) => notices.push(feature));
	// The view is drawn twice and calls the old name each time, yet a single notice is expected.
	const { drawAgain, last } = await draw(() =>
		__experimentalUseEntityRecords('root', 'media', {}, { enabled: false }),
	);
	await drawAgain();
	// The listener goes before the expectations, so that a failing one can't leave it behind for
	// other tests.
	removeAction('deprecated', 'test/core-data');
	expect(last().records).toEqual([]);
	expect(notices).toEqual(['vt.data.__experimentalUseEntityRecords']);
});
