import { type FetchOptions, readRecords } from '@veltrane/fetch';
import type { EntityConfig, EntityRecord } from '../entities/types';
import type { Query } from '../queried-data/query-parts';
import type { Totals } from '../queried-data/state';

interface Collection {
	readonly items: readonly EntityRecord[];
	/**
	 * The number of items and pages on the server. It is only known if the server sends the collection in
	 * pages.
	 */
	readonly totals?: Required<Totals>;
}

const isPaged = ({ supportsPagination }: EntityConfig, query: Query): boolean =>
	Boolean(supportsPagination) && query.per_page !== -1;

/**
 * Returns the request for a collection. If the server sends it in pages, the request is for the whole
 * response, whose headers contain the totals.
 */
export const collectionRequest = (path: string, config: EntityConfig, query: Query): FetchOptions =>
	isPaged(config, query) ? { path, parse: false } : { path };

/** Reads the answer to a `collectionRequest`. `key` is the field that identifies the items. */
export async function readCollection(
	answer: unknown,
	config: EntityConfig,
	query: Query,
	key: string,
): Promise<Collection> {
	// A host returns the list itself, never a response with headers.
	if (!isPaged(config, query) || Array.isArray(answer)) {
		return { items: readRecords(answer, key) };
	}
	const response = answer as Response;
	const readTotal = (name: string) => Number.parseInt(response.headers.get(name) ?? '', 10);
	return {
		items: readRecords(await response.json(), key),
		totals: { totalItems: readTotal('X-VT-Total'), totalPages: readTotal('X-VT-TotalPages') },
	};
}
