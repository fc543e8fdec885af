import { withWeakMapCache } from '@veltrane/data';
import { type QueryArgs, buildQueryString } from '@veltrane/url';
import type { RecordKey } from '../entities/types';

/** The query arguments of a request for a collection. */
export type Query = QueryArgs;

/** A query, split into the list that it asks for and the wanted part of this list. */
export interface QueryParts {
	/** Identifies the list. All queries for pages of one list have the same key. */
	readonly stableKey: string;
	readonly page: number;
	/** The number of items on a page. -1 stands for the whole list. Undefined if the server is to decide. */
	readonly perPage?: number;
	/** The paths of the requested fields, such as "title.raw". Null if whole records are requested. */
	readonly fields: readonly string[] | null;
	readonly include: readonly RecordKey[] | null;
	readonly context: string;
}

export const DEFAULT_CONTEXT = 'default';
export const DEFAULT_PER_PAGE = 10;

/** Returns the list, or the items of a comma-separated text. Returns an empty list for any other value. */
export function getNormalizedCommaSeparable(value: unknown): readonly string[] {
	if (typeof value === 'string') {
		return value.split(',').map((part) => part.trim());
	}
	return Array.isArray(value) ? value : [];
}

/** Returns the key as a number if it consists of digits. */
export const toRecordKey = (key: RecordKey): RecordKey =>
	typeof key === 'string' && /^\d+$/.test(key) ? Number(key) : key;

function takeApart({ page, per_page: perPage, context, ...list }: Query): QueryParts {
	const fields = list._fields === undefined ? null : getNormalizedCommaSeparable(list._fields);
	const { include } = list;
	const keys =
		include === undefined
			? null
			: getNormalizedCommaSeparable(typeof include === 'number' ? String(include) : include).map(
					toRecordKey,
				);
	const spelled: Query = { ...list, _fields: fields?.join(), include: keys?.join() };
	const sorted = Object.keys(list).sort();
	return {
		stableKey: buildQueryString(Object.fromEntries(sorted.map((name) => [name, spelled[name]]))),
		page: Number(page ?? 1),
		...((page ?? perPage) !== undefined && { perPage: Number(perPage ?? DEFAULT_PER_PAGE) }),
		fields,
		include: keys,
		context: String(context ?? DEFAULT_CONTEXT),
	};
}

export const getQueryParts = withWeakMapCache(takeApart);
