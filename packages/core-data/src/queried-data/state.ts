import type { EntityRecord, RecordKey } from '../entities/types';

export type ByContext<Value> = Readonly<Record<string, Readonly<Record<string, Value>>>>;

export interface Totals {
	readonly totalItems?: number;
	readonly totalPages?: number;
}

/** The answer to a query, as far as its pages have been received. */
export interface QueryResult {
	/** In the order of the answer; places that nothing was received for are empty. */
	readonly itemIds: readonly (RecordKey | undefined)[];
	/** How many items came when the query left that to the server. */
	readonly ownCount?: number;
	readonly meta?: Totals;
}

/** What was received of an entity, by the context that was asked for. */
export interface QueriedData {
	readonly items: ByContext<EntityRecord>;
	/** Whether an item ever came whole, not only some fields of it. */
	readonly itemIsComplete: ByContext<boolean>;
	/** By the stable key of the query. */
	readonly queries: ByContext<QueryResult>;
}

export const NOTHING_RECEIVED: QueriedData = { items: {}, itemIsComplete: {}, queries: {} };
