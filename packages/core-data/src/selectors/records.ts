import { EMPTY_ARRAY, createSelector } from '@veltrane/data';
import { deprecated } from '@veltrane/deprecated';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { pickFields } from '../queried-data/fields';
import {
	DEFAULT_CONTEXT,
	type Query,
	getNormalizedCommaSeparable,
	toRecordKey,
} from '../queried-data/query-parts';
import { getQueriedItems, getQueriedTotalItems, getQueriedTotalPages } from '../queried-data/read';
import type { QueriedData } from '../queried-data/state';
import type { State } from '../state';
import { readConfigs, readEntity, readEntry, readReceived } from './state-parts';

export const getEntityConfig = (
	state: State,
	kind: string,
	name: string,
): EntityConfig | undefined =>
	readConfigs(state).find((entity) => entity.kind === kind && entity.name === name);

export const getEntitiesConfig = createSelector(
	(state: State, kind: string): readonly EntityConfig[] => {
		const entities = readConfigs(state).filter((entity) => entity.kind === kind);
		return entities.length > 0 ? entities : EMPTY_ARRAY;
	},
	(state) => [readConfigs(state)],
);

export function getEntity(state: State, kind: string, name: string): EntityConfig | undefined {
	deprecated("vt.data.select( 'core' ).getEntity()", {
		since: '6.0',
		alternative: "vt.data.select( 'core' ).getEntityConfig()",
	});
	return getEntityConfig(state, kind, name);
}

export function getEntitiesByKind(state: State, kind: string): readonly EntityConfig[] {
	deprecated("vt.data.select( 'core' ).getEntitiesByKind()", {
		since: '6.0',
		alternative: "vt.data.select( 'core' ).getEntitiesConfig()",
	});
	return getEntitiesConfig(state, kind);
}

/**
 * Returns the item, or only those of its fields that the query requests. Without a query, returns undefined
 * unless the item was received with all its fields.
 */
function readItem(
	data: QueriedData | undefined,
	key: RecordKey | undefined,
	query: Query | undefined,
): EntityRecord | undefined {
	const context = String(query?.context ?? DEFAULT_CONTEXT);
	const item = readEntry(data?.items[context], key);
	if (!item || !(query || readEntry(data?.itemIsComplete[context], key))) {
		return undefined;
	}
	return query?._fields ? pickFields(item, getNormalizedCommaSeparable(query._fields)) : item;
}

export const getEntityRecord = Object.assign(
	(
		state: State,
		kind: string,
		name: string,
		key?: RecordKey,
		query?: Query,
	): EntityRecord | undefined => readItem(readReceived(state, kind, name), key, query),
	{
		/** Converts a key such as "5" to a number, so that the record isn't fetched twice. */
		normalizeArgs: ([kind, name, key, ...rest]: readonly unknown[]) => [
			kind,
			name,
			toRecordKey(key as RecordKey),
			...rest,
		],
	},
);

export const __experimentalGetEntityRecordNoResolver = (
	state: State,
	kind: string,
	name: string,
	key?: RecordKey,
): EntityRecord | undefined => getEntityRecord(state, kind, name, key);

/** Returns the record. Fields that have a `raw` form are replaced by this form. */
export const getRawEntityRecord = createSelector(
	(state: State, kind: string, name: string, key?: RecordKey): EntityRecord | undefined => {
		const record = getEntityRecord(state, kind, name, key);
		const rawAttributes = getEntityConfig(state, kind, name)?.rawAttributes ?? [];
		return (
			record && {
				...record,
				...Object.fromEntries(
					rawAttributes
						.filter((field) => field in record)
						.map((field) => [field, record[field]?.raw ?? record[field]]),
				),
			}
		);
	},
	(state, kind, name, key) => [readConfigs(state), getEntityRecord(state, kind, name, key)],
);

/** Returns the edits of a record that aren't saved yet. */
export const getEntityRecordEdits = (
	state: State,
	kind: string,
	name: string,
	key?: RecordKey,
): EntityRecord | undefined => readEntry(readEntity(state, kind, name)?.edits, key);

/** Returns the record with its edits, or false if there are neither. */
export const getEditedEntityRecord = createSelector(
	(state: State, kind: string, name: string, key?: RecordKey): EntityRecord | false => {
		const record = getRawEntityRecord(state, kind, name, key);
		const edits = getEntityRecordEdits(state, kind, name, key);
		return record || edits ? { ...record, ...edits } : false;
	},
	(state, kind, name, key) => [
		readConfigs(state),
		getEntityRecord(state, kind, name, key),
		getEntityRecordEdits(state, kind, name, key),
	],
);

/** Returns the records that match the query, or null until all of them were received. */
export function getEntityRecords(
	state: State,
	kind: string,
	name: string,
	query?: Query,
): readonly EntityRecord[] | null {
	const received = readReceived(state, kind, name);
	return received ? getQueriedItems(received, query) : null;
}

export const hasEntityRecords = (
	state: State,
	kind: string,
	name: string,
	query?: Query,
): boolean => getEntityRecords(state, kind, name, query) !== null;

export function getEntityRecordsTotalItems(
	state: State,
	kind: string,
	name: string,
	query?: Query,
): number | null {
	const received = readReceived(state, kind, name);
	return received ? getQueriedTotalItems(received, query) : null;
}

export function getEntityRecordsTotalPages(
	state: State,
	kind: string,
	name: string,
	query: Query,
): number | null {
	const received = readReceived(state, kind, name);
	if (!received) {
		return null;
	}
	const perPage = Number(query.per_page ?? 0);
	if (perPage === -1) {
		return 1;
	}
	const totalItems = getQueriedTotalItems(received, query);
	if (!totalItems) {
		return totalItems;
	}
	return perPage ? Math.ceil(totalItems / perPage) : getQueriedTotalPages(received, query);
}

export function getRevisions(
	state: State,
	kind: string,
	name: string,
	recordKey: RecordKey,
	query?: Query,
): readonly EntityRecord[] | null {
	const revisions = readEntity(state, kind, name)?.revisions[recordKey];
	return revisions ? getQueriedItems(revisions, query) : null;
}

export const getRevision = (
	state: State,
	kind: string,
	name: string,
	recordKey: RecordKey,
	revisionKey: RecordKey,
	query?: Query,
): EntityRecord | undefined =>
	readItem(readEntity(state, kind, name)?.revisions[recordKey], revisionKey, query);
