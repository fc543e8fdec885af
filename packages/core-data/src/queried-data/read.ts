import { withWeakMapCache } from '@veltrane/data';
import type { EntityRecord } from '../entities/types';
import { pickFields } from './fields';
import { type Query, type QueryParts, getQueryParts } from './query-parts';
import type { QueriedData, QueryResult, Totals } from './state';

const resultOf = (data: QueriedData, { context, stableKey }: QueryParts) =>
	data.queries[context]?.[stableKey];

function windowOf({ itemIds, ownCount }: QueryResult, { page, perPage }: QueryParts) {
	const size = perPage ?? ownCount ?? -1;
	return size === -1 ? itemIds : itemIds.slice((page - 1) * size, page * size);
}

function readItems(data: QueriedData, parts: QueryParts): readonly EntityRecord[] | null {
	const result = resultOf(data, parts);
	if (!result) {
		return null;
	}
	const { context, fields } = parts;
	const included = parts.include && new Set(parts.include.map(String));
	const items: EntityRecord[] = [];
	for (const id of windowOf(result, parts)) {
		if (id === undefined || (included && !included.has(String(id)))) {
			continue;
		}
		const item = data.items[context]?.[id];
		if (!item || !(fields || data.itemIsComplete[context]?.[id])) {
			return null;
		}
		items.push(fields ? pickFields(item, fields) : item);
	}
	return items;
}

const answersOf = withWeakMapCache(
	(_data: QueriedData) => new Map<string, readonly EntityRecord[] | null>(),
);

/**
 * Returns the items that match the query, or null if one of them wasn't received yet. Equal queries get the
 * same list until something else is received.
 */
export function getQueriedItems(
	data: QueriedData,
	query: Query = {},
): readonly EntityRecord[] | null {
	const parts = getQueryParts(query);
	const { context, page, perPage, stableKey } = parts;
	const known = answersOf(data);
	const key = [context, page, perPage, stableKey].join(' ');
	let items = known.get(key);
	if (items === undefined) {
		items = readItems(data, parts);
		known.set(key, items);
	}
	return items;
}

const getTotals = (data: QueriedData, query: Query = {}): Totals | undefined =>
	resultOf(data, getQueryParts(query))?.meta;

export const getQueriedTotalItems = (data: QueriedData, query?: Query): number | null =>
	getTotals(data, query)?.totalItems ?? null;

export const getQueriedTotalPages = (data: QueriedData, query?: Query): number | null =>
	getTotals(data, query)?.totalPages ?? null;
