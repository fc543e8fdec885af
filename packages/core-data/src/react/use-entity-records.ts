/*
 * Reads a collection and its totals from the store for a view. The records come through
 * `useResolvedSelect`, which adds the state of loading, while a plain `useSelect` reads the
 * totals. When the hook is off, it selects nothing, and the result has an empty list, null totals
 * and no status.
 */
import { EMPTY_ARRAY } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import { addQueryArgs } from '@veltrane/url';
import type { EntityRecord } from '../entities/types';
import type { Query } from '../queried-data/query-parts';
import { store } from '../store';
import { ENABLED, type QueryOptions } from './use-entity-record';
import { type QueryStatus, useResolvedSelect } from './use-resolved-select';

export interface EntityRecordsResult extends Partial<QueryStatus> {
	records: readonly EntityRecord[] | null;
	totalItems: number | null;
	totalPages: number | null;
}

const NO_ARGUMENTS: Query = {};

/** Returns the records that match the query. Loads them if they are missing. */
export function useEntityRecords(
	kind: string,
	name: string,
	queryArgs: Query = NO_ARGUMENTS,
	{ enabled = false }: QueryOptions = ENABLED,
): EntityRecordsResult {
	// Serializing the query lets callers write it inline: two separate `{ search: 'a' }` objects
	// give the same string, so the selection isn't set up anew in each render.
	const deps = [kind, name, addQueryArgs('', queryArgs), enabled];
	const { data: records, ...status } = useResolvedSelect(
		(query) =>
			enabled
				? query(store).getEntityRecords(kind, name, queryArgs)
				: { data: EMPTY_ARRAY as readonly EntityRecord[] },
		deps,
	);
	const totals = useSelect((select) => {
		const { getEntityRecordsTotalItems, getEntityRecordsTotalPages } = select(store);
		return {
			totalItems: enabled ? getEntityRecordsTotalItems(kind, name, queryArgs) : null,
			totalPages: enabled ? getEntityRecordsTotalPages(kind, name, queryArgs) : null,
		};
	}, deps);
	return { records, ...totals, ...status };
}
