import { addQueryArgs } from '@veltrane/url';
import type { Thunk } from '../actions/thunk';
import { DEFAULT_ENTITY_KEY } from '../entities/constants';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { request } from '@veltrane/fetch';
import type { Query } from '../queried-data/query-parts';
import type { Action } from '../state/actions';
import { collectionRequest, readCollection } from './collection';
import { askForKey, fillFields } from './fields';
import { loadServedEntity } from './records';

/** Returns the path of a record's revisions, or of one of them. Throws if the entity has no revisions. */
function revisionsPath(
	{ kind, name, getRevisionsUrl }: EntityConfig,
	query: Query | undefined,
	...keys: [recordKey: RecordKey, revisionKey?: RecordKey]
): string {
	if (!getRevisionsUrl) {
		throw new Error(`There are no revisions of the entity ${kind}, ${name}.`);
	}
	return addQueryArgs(getRevisionsUrl(...keys), query);
}

const fetchRevisions =
	(kind: string, name: string, recordKey: RecordKey, query: Query = {}): Thunk<Promise<void>> =>
	async ({ dispatch }) => {
		const config = await loadServedEntity(dispatch, kind, name);
		if (!config) {
			return;
		}
		const key = config.revisionKey ?? DEFAULT_ENTITY_KEY;
		const asked = askForKey(query, key);
		const path = revisionsPath(config, asked, recordKey);
		const answer = await request(collectionRequest(path, config, asked)).catch(() => undefined);
		if (!answer) {
			return;
		}
		const { items, totals } = await readCollection(answer, config, asked, key);
		const revisions = fillFields(items, asked);
		const meta = totals ? { totalItems: totals.totalItems } : {};
		for (const answered of new Set([asked, query])) {
			await dispatch.receiveRevisions(kind, name, recordKey, revisions, answered, false, meta);
		}
		if (!query._fields && !query.context) {
			const whole = revisions.filter((revision) => revision[key]);
			dispatch.finishResolutions(
				'getRevision',
				whole.map((revision) => [kind, name, recordKey, revision[key]]),
			);
		}
	};

export const getRevisions = Object.assign(fetchRevisions, {
	/** Each save of the record adds a revision, so the loaded revisions are outdated then. */
	shouldInvalidate: (action: Action, kind: string, name: string, recordKey: RecordKey): boolean =>
		action.type === 'SAVE_ENTITY_RECORD_FINISH' &&
		!action.error &&
		action.kind === kind &&
		action.name === name &&
		String(action.recordId) === String(recordKey),
});

export const getRevision =
	(
		kind: string,
		name: string,
		recordKey: RecordKey,
		revisionKey: RecordKey,
		query?: Query,
	): Thunk<Promise<void>> =>
	async ({ dispatch }) => {
		const config = await loadServedEntity(dispatch, kind, name);
		if (!config) {
			return;
		}
		const asked = query && askForKey(query, config.revisionKey ?? DEFAULT_ENTITY_KEY);
		const path = revisionsPath(config, asked, recordKey, revisionKey);
		const revision = await request<EntityRecord | null>({ path }).catch(() => null);
		if (revision) {
			await dispatch.receiveRevisions(kind, name, recordKey, revision, asked);
		}
	};
