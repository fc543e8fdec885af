import type { EntityRecord, RecordKey } from '../entities/types';

export type ByContext<Value> = Readonly<Record<string, Readonly<Record<string, Value>>>>;

export interface Totals {
	readonly totalItems?: number;
	readonly totalPages?: number;
}

/** The answer to a query, as far as its pages have been received. */
export interface QueryResult {
	/** The keys of the items in the order of the answer. They are undefined where nothing was received yet. */
	readonly itemIds: readonly (RecordKey | undefined)[];
	/** The number of items in the last answer to a query that left this number to the server. */
	readonly ownCount?: number;
	readonly meta?: Totals;
}

/** What was received of an entity, grouped by the `context` of the queries. */
export interface QueriedData {
	readonly items: ByContext<EntityRecord>;
	/** Whether an item was ever received with all its fields. */
	readonly itemIsComplete: ByContext<boolean>;
	/** The results of queries, by their `stableKey`. */
	readonly queries: ByContext<QueryResult>;
}

export const NOTHING_RECEIVED: QueriedData = { items: {}, itemIsComplete: {}, queries: {} };
