import { addQueryArgs } from '@veltrane/url';
import { loadEntityConfig } from '../actions/load-entities';
import { forgetReplaced } from '../actions/stored';
import type { Args, Thunk } from '../actions/thunk';
import { routeOf } from '../actions/write';
import { DEFAULT_ENTITY_KEY } from '../entities/constants';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { withRecordsLock } from '../locks/with-records-lock';
import type { Query } from '../queried-data/query-parts';
import { request } from '@veltrane/fetch';
import type { Action } from '../state/actions';
import { canBeShared, followSharedRecord } from '../sync/shared-records';
import { isSyncOn, isSyncWanted } from '../sync/switches';
import { collectionRequest, readCollection } from './collection';
import { askForKey, fillFields, fillRawForms } from './fields';
import { forwardResolver } from './forward-resolver';

/** Loads the configuration of an entity. Returns undefined if the server has no records of it. */
export async function loadServedEntity(
	dispatch: Args['dispatch'],
	kind: string,
	name: string,
): Promise<EntityConfig | undefined> {
	const config = await loadEntityConfig(dispatch, kind, name);
	return config?.__experimentalNoFetch ? undefined : config;
}

export const getEntityRecord =
	(kind: string, name: string, key?: RecordKey, query?: Query): Thunk<Promise<void>> =>
	async (store) => {
		const { select, dispatch } = store;
		const config = await loadServedEntity(dispatch, kind, name);
		if (!config) {
			return;
		}
		await withRecordsLock(dispatch, [kind, name, key ?? ''], { exclusive: false }, async () => {
			if (isSyncWanted() && canBeShared(config) && !query) {
				if (isSyncOn()) {
					await followSharedRecord(store, config, key);
				}
				return;
			}
			const asked = query && askForKey(query, config.key ?? DEFAULT_ENTITY_KEY);
			// The record may have been loaded with a collection already.
			const answered = asked && { ...asked, include: [key ?? ''] };
			if (answered && select.hasEntityRecords(kind, name, answered)) {
				return;
			}
			const path = addQueryArgs(routeOf(config, key), { ...config.baseURLParams, ...asked });
			const record = await request<EntityRecord | null>({ path });
			if (record) {
				dispatch.receiveEntityRecords(kind, name, fillRawForms(record, config), answered);
			}
		});
	};

export const getRawEntityRecord = forwardResolver('getEntityRecord');
export const getEditedEntityRecord = forwardResolver('getEntityRecord');

/**
 * Notes that these records were loaded with all of their fields, so they aren't fetched one by one. Records
 * that several editors can share are still fetched, as this connects them to the changes of the other
 * editors.
 */
export function markAsFetched(
	dispatch: Args['dispatch'],
	config: EntityConfig,
	keys: readonly RecordKey[],
): void {
	if (!isSyncOn() || !canBeShared(config)) {
		const { kind, name } = config;
		dispatch.finishResolutions(
			'getEntityRecord',
			keys.map((key) => [kind, name, key]),
		);
	}
}

/**
 * Loads a collection. If that isn't possible, the collection stays null and nothing is thrown, so callers
 * need no error handling.
 */
const fetchEntityRecords =
	(kind: string, name: string, query: Query = {}): Thunk<Promise<void>> =>
	async (store) => {
		const { dispatch, registry } = store;
		const config = await loadServedEntity(dispatch, kind, name);
		if (!config) {
			return;
		}
		await withRecordsLock(dispatch, [kind, name], { exclusive: false }, async () => {
			try {
				const key = config.key ?? DEFAULT_ENTITY_KEY;
				const asked = askForKey(query, key);
				const path = addQueryArgs(config.baseURL, { ...config.baseURLParams, ...asked });
				const answer = await request(collectionRequest(path, config, asked));
				const collection = await readCollection(answer, config, asked, key);
				const items = fillFields(collection.items, asked).map((item) => fillRawForms(item, config));
				const receive = () => {
					for (const answered of new Set([asked, query])) {
						const { totals } = collection;
						dispatch.receiveEntityRecords(kind, name, items, answered, false, undefined, totals);
					}
				};
				const keys = items.map((item) => item[key]).filter(Boolean);
				registry.batch(() => {
					forgetReplaced(store, config, keys, receive);
					if (!query._fields && !query.context) {
						markAsFetched(dispatch, config, keys);
					}
				});
			} catch {
				// The collection stays as it was.
			}
		});
	};

/** Whether the action can make collections of the entity outdated. */
export const outdatesCollections = (action: Action, kind: string, name: string): boolean =>
	(action.type === 'RECEIVE_ITEMS' || action.type === 'REMOVE_ITEMS') &&
	action.invalidateCache &&
	action.kind === kind &&
	action.name === name;

export const getEntityRecords = Object.assign(fetchEntityRecords, {
	shouldInvalidate: outdatesCollections,
});
