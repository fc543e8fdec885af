import { dequal } from 'dequal/lite';
import type { EntityRecord, RecordKey } from '../entities/types';
import { mapValues, omitKeys } from '../state/same-or-changed';
import {
	DEFAULT_CONTEXT,
	DEFAULT_PER_PAGE,
	type Query,
	type QueryParts,
	getQueryParts,
} from './query-parts';
import type { ByContext, QueriedData, QueryResult, Totals } from './state';

export interface Receipt {
	readonly items: readonly EntityRecord[];
	readonly query?: Query;
	readonly meta?: Totals;
	/** The values that a save has sent, if the items are its answer. */
	readonly persistedEdits?: EntityRecord;
}

/** Returns the list with the received page in it. Items of pages that weren't received yet are undefined. */
export function getMergedItemIds(
	itemIds: QueryResult['itemIds'],
	nextItemIds: QueryResult['itemIds'],
	page: number,
	perPage: number,
): QueryResult['itemIds'] {
	if (page === 1 && perPage === -1) {
		return nextItemIds;
	}
	const start = (page - 1) * perPage;
	const length = Math.max(itemIds.length, start + nextItemIds.length);
	return Array.from({ length }, (_, index) =>
		index >= start && index < start + perPage ? nextItemIds[index - start] : itemIds[index],
	);
}

const firstVersions = new WeakMap<EntityRecord, EntityRecord>();

/**
 * Returns the item as it was first received. This object identifies all later versions of the item, until the
 * item is removed.
 */
export const getFirstVersion = (item: EntityRecord): EntityRecord =>
	firstVersions.get(item) ?? item;

/**
 * For each text whose `raw` form is the one that was sent to the site, the form in which the site has stored
 * it.
 */
const madeOf = new WeakMap<object, string>();

/** Returns a text from the site with the `raw` form that was sent to the site. */
export function asSent(text: EntityRecord[string], raw: string): EntityRecord[string] {
	const written = { ...text, raw };
	madeOf.set(written, madeOf.get(text) ?? text.raw);
	return written;
}

/**
 * Returns the received text. But if the site has only trimmed or cleaned the text that it was sent, the `raw`
 * form stays as it was written here: the user may be about to continue after a space at the end.
 */
const asWritten = (
	received: EntityRecord[string],
	stored: EntityRecord[string],
): EntityRecord[string] =>
	typeof stored?.raw === 'string' &&
	typeof received?.raw === 'string' &&
	[stored.raw.trim(), madeOf.get(stored)].includes(received.raw)
		? asSent(received, stored.raw)
		: received;

/** Returns the stored item with the fields of the received one. Fields that weren't received stay. */
function conservativeMapItem(
	stored: EntityRecord | undefined,
	received: EntityRecord,
	sent: EntityRecord = {},
): EntityRecord {
	if (!stored) {
		return received;
	}
	const changed = Object.entries(received)
		.map(
			([field, value]) => [field, field in sent ? value : asWritten(value, stored[field])] as const,
		)
		.filter(([field, value]) => !(field in stored && dequal(stored[field], value)));
	if (changed.length === 0) {
		return stored;
	}
	const merged = { ...stored, ...Object.fromEntries(changed) };
	firstVersions.set(merged, getFirstVersion(stored));
	return merged;
}

/** Adds entries to those of a context. If they are all there already, returns the same object. */
function withEntries<Value>(
	all: ByContext<Value>,
	context: string,
	entries: Readonly<Record<string, Value>>,
): ByContext<Value> {
	const known = all[context];
	const isKnown = known && Object.keys(entries).every((key) => known[key] === entries[key]);
	return isKnown ? all : { ...all, [context]: { ...known, ...entries } };
}

function mergeResult(
	former: QueryResult | undefined,
	received: QueryResult['itemIds'],
	{ page, perPage }: QueryParts,
	meta: Totals | undefined,
): QueryResult {
	const itemIds = former?.itemIds ?? [];
	if (perPage !== undefined) {
		return { ...former, itemIds: getMergedItemIds(itemIds, received, page, perPage), meta };
	}
	// If the server sends no totals and fewer items than a page holds, these items are the whole list.
	if (meta?.totalItems === undefined && received.length < DEFAULT_PER_PAGE) {
		return { itemIds: received, meta };
	}
	// The items replace those of the last answer to a query without pages. Items that came with other pages
	// stay.
	const size = Math.max(received.length, former?.ownCount ?? 0);
	return { itemIds: getMergedItemIds(itemIds, received, 1, size), ownCount: received.length, meta };
}

/** Returns the data after items were received. `key` is the field that identifies the items. */
export function receiveItems(
	data: QueriedData,
	{ items, query, meta, persistedEdits }: Receipt,
	key: string,
): QueriedData {
	const parts = query && getQueryParts(query);
	const context = parts?.context ?? DEFAULT_CONTEXT;
	const isWhole = !parts?.fields;
	const received: Record<string, EntityRecord> = {};
	const complete: Record<string, boolean> = {};
	for (const item of items) {
		const itemKey = item[key];
		received[itemKey] = conservativeMapItem(
			received[itemKey] ?? data.items[context]?.[itemKey],
			item,
			persistedEdits,
		);
		complete[itemKey] = isWhole || data.itemIsComplete[context]?.[itemKey] === true;
	}
	return {
		items: withEntries(data.items, context, received),
		itemIsComplete: withEntries(data.itemIsComplete, context, complete),
		queries: parts
			? withEntries(data.queries, context, {
					[parts.stableKey]: mergeResult(
						data.queries[context]?.[parts.stableKey],
						items.map((item) => item[key]),
						parts,
						meta,
					),
				})
			: data.queries,
	};
}

/** Returns the data without the items that have these keys. */
export function removeItems(data: QueriedData, itemIds: readonly RecordKey[]): QueriedData {
	const keys = new Set(itemIds.map(String));
	const isRemoved = (id: RecordKey | undefined) => keys.has(String(id));
	return {
		items: mapValues(data.items, (items) => omitKeys(items, keys)),
		itemIsComplete: mapValues(data.itemIsComplete, (marks) => omitKeys(marks, keys)),
		queries: mapValues(data.queries, (results) =>
			mapValues(results, (result) =>
				result.itemIds.some(isRemoved)
					? { ...result, itemIds: result.itemIds.filter((id) => !isRemoved(id)) }
					: result,
			),
		),
	};
}
