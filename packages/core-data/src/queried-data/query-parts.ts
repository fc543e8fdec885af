import { withWeakMapCache } from '@veltrane/data';
import { type QueryArgs, buildQueryString } from '@veltrane/url';
import type { RecordKey } from '../entities/types';

/** What is asked of a collection: arguments of its route. */
export type Query = QueryArgs;

/** A query taken apart: which list it means, and which part of it. */
export interface QueryParts {
	/** The same for all queries that ask for pages of one list. */
	readonly stableKey: string;
	readonly page: number;
	/** -1 for the whole list; absent when the query leaves it to the server. */
	readonly perPage?: number;
	/** The wanted fields, as paths; null for whole records. */
	readonly fields: readonly string[] | null;
	readonly include: readonly RecordKey[] | null;
	readonly context: string;
}

export const DEFAULT_CONTEXT = 'default';
export const DEFAULT_PER_PAGE = 10;

/** A list, or its items written in one text; empty for anything else. */
export function getNormalizedCommaSeparable(value: unknown): readonly string[] {
	if (typeof value === 'string') {
		return value.split(',').map((part) => part.trim());
	}
	return Array.isArray(value) ? value : [];
}

/** The key as a number when it is written as one. */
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
