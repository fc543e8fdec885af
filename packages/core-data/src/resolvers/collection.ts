import type { FetchOptions } from '@veltrane/fetch';
import type { EntityConfig, EntityRecord } from '../entities/types';
import type { Query } from '../queried-data/query-parts';
import type { Totals } from '../queried-data/state';

interface Collection {
	readonly items: readonly EntityRecord[];
	/** Known when the collection came page by page. */
	readonly totals?: Required<Totals>;
}

const isPaged = ({ supportsPagination }: EntityConfig, query: Query): boolean =>
	Boolean(supportsPagination) && query.per_page !== -1;

/** How to ask for a collection: its totals are in the headers of the response. */
export const collectionRequest = (path: string, config: EntityConfig, query: Query): FetchOptions =>
	isPaged(config, query) ? { path, parse: false } : { path };

/** What came in answer to a `collectionRequest`. */
export async function readCollection(
	answer: unknown,
	config: EntityConfig,
	query: Query,
): Promise<Collection> {
	// A host hands over the list itself, never a response with headers.
	if (!isPaged(config, query) || Array.isArray(answer)) {
		return { items: Object.values(answer as Record<string, EntityRecord>) };
	}
	const response = answer as Response;
	const readTotal = (name: string) => Number.parseInt(response.headers.get(name) ?? '', 10);
	return {
		items: Object.values((await response.json()) as Record<string, EntityRecord>),
		totals: { totalItems: readTotal('X-VT-Total'), totalPages: readTotal('X-VT-TotalPages') },
	};
}
