import { createRegistry, defaultRegistry } from '@veltrane/data';
import { setFetchHandler } from '@veltrane/fetch';
import { createSyncProvider } from '@veltrane/sync';
import { afterEach, expect, test, vi } from 'vitest';
import { store } from '../store';

// A document that nobody else has, and that isn't kept.
vi.mock('./load-provider', () => {
	const provider = createSyncProvider(async () => () => {});
	return { loadSyncProvider: async () => provider };
});

const BASE = ['root', '__unstableBase', undefined] as const;

function openSite(page: object) {
	Object.assign(globalThis, { __experimentalEnableSync: false, IS_TESSARO_PLUGIN: false }, page);
	const requests: unknown[] = [];
	setFetchHandler(async ({ path }) => {
		requests.push(path);
		return { name: 'Quay', url: 'https://quay.test' };
	});
	const registry = createRegistry([store], defaultRegistry);
	return { select: registry.select(store), dispatch: registry.dispatch(store), requests };
}

const settle = () => new Promise((resolve) => setTimeout(resolve, 5));

afterEach(() => {
	Object.assign(globalThis, { __experimentalEnableSync: undefined, IS_TESSARO_PLUGIN: undefined });
});

test('a shared record and its edits come from the document, and are no steps for undo', async () => {
	const { select, dispatch } = openSite({
		__experimentalEnableSync: true,
		IS_TESSARO_PLUGIN: true,
	});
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

test('an edit of a record that isn’t shared yet is not lost', async () => {
	const { select, dispatch } = openSite({
		__experimentalEnableSync: true,
		IS_TESSARO_PLUGIN: true,
	});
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
