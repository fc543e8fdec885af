import { expect, test } from 'vitest';
import type { RecordKey } from '../entities/types';
import { type Query, getQueryParts } from './query-parts';
import { getQueriedItems, getQueriedTotalItems } from './read';
import { getMergedItemIds, receiveItems, removeItems } from './receive';
import { NOTHING_RECEIVED, type QueriedData, type Totals } from './state';

test.each<[Query, object]>([
	[
		{ status: 'publish', search: 'cat', page: 2, per_page: 5 },
		{ page: 2, perPage: 5, stableKey: 'search=cat&status=publish', context: 'default' },
	],
	[
		{ per_page: '-1', context: 'view', search: 'cat', status: 'publish' },
		{ page: 1, perPage: -1, stableKey: 'search=cat&status=publish', context: 'view' },
	],
	[{ _fields: 'id, title' }, { fields: ['id', 'title'], stableKey: '_fields=id%2Ctitle' }],
	[{ _fields: ['id', 'title'] }, { fields: ['id', 'title'], stableKey: '_fields=id%2Ctitle' }],
	[{ include: 7 }, { include: [7], stableKey: 'include=7' }],
	[{ include: '7,8' }, { include: [7, 8], stableKey: 'include=7%2C8' }],
	[{ include: ['harbour'] }, { include: ['harbour'], stableKey: 'include=harbour' }],
])('the query %j', (query, parts) => {
	expect(getQueryParts(query)).toMatchObject(parts);
});

const _ = undefined;
test.each<[string, string, number, number, (string | undefined)[]]>([
	['abcd', 'ef', 2, 2, ['a', 'b', 'e', 'f']],
	['ab', 'g', 3, 2, ['a', 'b', _, _, 'g']],
	['abcd', 'x', 1, 10, ['x', _, _, _]],
	['abcd', 'xy', 1, -1, ['x', 'y']],
])('%j with %j as page %i of %i', (held, received, page, perPage, merged) => {
	expect(getMergedItemIds([...held], [...received], page, perPage)).toEqual(merged);
});

/**
 * Returns the data after receiving these answers. Each consists of its query, the keys of its items and the
 * totals.
 */
const receive = (...answers: [Query | undefined, RecordKey[], Totals?][]): QueriedData =>
	answers.reduce(
		(data, [query, ids, meta]) =>
			receiveItems(data, { items: ids.map((id) => ({ id, title: `T${id}` })), query, meta }, 'id'),
		NOTHING_RECEIVED,
	);

const range = (from: number, to: number) =>
	Array.from({ length: to - from + 1 }, (_item, index) => from + index);

const keysOf = (data: QueriedData, query: Query) =>
	getQueriedItems(data, query)?.map(({ id }) => id) ?? null;

test.each<[string, Query, RecordKey[] | null, QueriedData]>([
	['nothing is known', {}, null, NOTHING_RECEIVED],
	['an empty answer is one', { search: 'x' }, [], receive([{ search: 'x' }, []])],
	['a page', { page: 2, per_page: 2 }, [3, 4], receive([{ page: 2, per_page: 2 }, [3, 4]])],
	[
		'the rest of the last page',
		{ page: 2, per_page: 2 },
		[3],
		receive([{ per_page: 2 }, [1, 2]], [{ page: 2, per_page: 2 }, [3]]),
	],
	['all that the server has', {}, range(1, 15), receive([{}, range(1, 15)])],
	['a list that became shorter', {}, range(1, 3), receive([{}, range(1, 15)], [{}, range(1, 3)])],
	[
		'as many as the server gives, whatever else is known',
		{},
		range(1, 12),
		receive(
			[{ page: 3, per_page: 6 }, range(13, 18)],
			[{}, range(1, 12), { totalItems: 30, totalPages: 3 }],
		),
	],
	[
		'a page that an answer without pages left alone',
		{ page: 3, per_page: 6 },
		range(13, 18),
		receive([{ page: 3, per_page: 6 }, range(13, 18)], [{}, range(1, 12), { totalItems: 30 }]),
	],
	[
		'a long page that a short answer without totals left alone',
		{ per_page: 30 },
		range(1, 30),
		receive([{ per_page: 30 }, range(1, 30)], [{}, range(1, 10)]),
	],
	[
		'all of a list that lost some',
		{ per_page: -1 },
		range(1, 12),
		receive([{}, range(1, 15)], [{}, range(1, 12)]),
	],
	['another context', { context: 'view' }, null, receive([{}, [1]])],
	['only what is included', { include: [2, 3] }, [2], receive([{ include: [2, 3] }, [1, 2]])],
	['removed items', {}, [1, 'b'], removeItems(receive([{}, [1, 5, 'b', 'c']]), ['5', 'c'])],
])('%s', (_what, query, keys, data) => {
	expect(keysOf(data, query)).toEqual(keys);
});

test('a query for some fields gets no others, and takes none away from an item that was whole', () => {
	const query = { _fields: 'id,title.raw' };
	const item = { id: 3, title: { raw: 'A', rendered: 'B' }, status: 'draft' };
	const { status: _status, ...some } = item;
	const data = [
		{ items: [item], query: {} },
		{ items: [some], query },
	].reduce((held, receipt) => receiveItems(held, receipt, 'id'), NOTHING_RECEIVED);
	expect(getQueriedItems(data, query)).toEqual([{ id: 3, title: { raw: 'A' } }]);
	expect(getQueriedItems(data, {})).toEqual([item]);
});

test('equal queries share one list, and an item that comes again unchanged stays the same object', () => {
	const data = receive([{ search: 'a', per_page: 2 }, [1, 2], { totalItems: 9 }]);
	const query = () => ({ per_page: 2, search: 'a' });
	const items = getQueriedItems(data, query());
	expect(getQueriedItems(data, query())).toBe(items);
	expect(getQueriedTotalItems(data, { ...query(), page: 5 })).toBe(9);
	const again = receiveItems(data, { items: [{ id: 1, title: 'T1' }], query: {} }, 'id');
	expect(getQueriedItems(again, query())![0]).toBe(items![0]);
	const changed = receiveItems(data, { items: [{ id: 1, title: 'New' }], query: {} }, 'id');
	expect(getQueriedItems(changed, query())).toEqual([
		{ id: 1, title: 'New' },
		{ id: 2, title: 'T2' },
	]);
});

test.each([
	['as the site shows it now', 'A', 'A', 'A'],
	['as it is written here, with a blank that the site has trimmed', 'A ', 'A', 'A '],
	['as somebody else has changed it', 'A ', 'B', 'B'],
])('a text that comes again is %s', (_what, held, received, raw) => {
	const [before, after] = [
		{ id: 1, excerpt: { raw: held, rendered: 'Old' } },
		{ id: 1, excerpt: { raw: received, rendered: 'New' } },
	].map((item) => ({ items: [item], query: {} }));
	const data = receiveItems(receiveItems(NOTHING_RECEIVED, before!, 'id'), after!, 'id');
	expect(getQueriedItems(data, {})).toEqual([{ id: 1, excerpt: { raw, rendered: 'New' } }]);
});
