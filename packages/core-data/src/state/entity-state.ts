import { dequal } from 'dequal/lite';
import type { EntityRecord } from '../entities/types';
import { type RemoteChanges, findRemoteChanges, keepHidden, markChanges } from './remote-changes';
import { omitKeys } from './same-or-changed';
import { DEFAULT_CONTEXT, type Query, getQueryParts } from '../queried-data/query-parts';
import { receiveItems, removeItems } from '../queried-data/receive';
import { NOTHING_RECEIVED, type QueriedData } from '../queried-data/state';
import type { EntityAction } from './actions';

type ByKey<Value> = Readonly<Record<string, Value>>;

export interface RequestState {
	readonly pending: boolean;
	readonly error?: unknown;
}

interface SaveState extends RequestState {
	readonly isAutosave: boolean;
	/**
	 * What the last save sent, until the server sends the record again. If the save got no answer, the server
	 * may have stored this all the same.
	 */
	readonly unanswered?: EntityRecord;
}

/** The state of one entity's records. */
export interface EntityRecordState {
	readonly queriedData: QueriedData;
	/** The unsaved edits of each record. */
	readonly edits: ByKey<EntityRecord>;
	/** For each record, the remote changes that aren't shown because edits hide them. */
	readonly remoteChanges: ByKey<RemoteChanges>;
	/** The state of each record's last save. */
	readonly saving: ByKey<SaveState>;
	readonly deleting: ByKey<RequestState>;
	/** The revisions of each record, as far as they were received. */
	readonly revisions: ByKey<QueriedData>;
}

export const NO_RECORDS: EntityRecordState = {
	queriedData: NOTHING_RECEIVED,
	edits: {},
	remoteChanges: {},
	saving: {},
	deleting: {},
	revisions: {},
};

/** Returns the state after an action. `key` is the field that identifies the entity's records. */
export function reduceEntity(
	state: EntityRecordState,
	action: EntityAction,
	key: string,
): EntityRecordState {
	switch (action.type) {
		case 'RECEIVE_ITEMS': {
			const queriedData = receiveItems(state.queriedData, action, key);
			const edits = dropSettledEdits(state.edits, action, key);
			return {
				...state,
				queriedData,
				edits,
				remoteChanges: keepHidden(updateRemoteChanges(state, queriedData, action, key), edits),
				saving: endDoubt(state.saving, action, key),
			};
		}
		case 'RECEIVE_ITEM_REVISIONS': {
			const known = state.revisions[action.recordKey] ?? NOTHING_RECEIVED;
			const received = receiveItems(known, action, action.key);
			return { ...state, revisions: { ...state.revisions, [action.recordKey]: received } };
		}
		case 'REMOVE_ITEMS':
			return {
				...state,
				queriedData: removeItems(state.queriedData, action.itemIds),
				revisions: omitKeys(state.revisions, action.itemIds.map(String)),
			};
		case 'EDIT_ENTITY_RECORD': {
			const edits = addEdits(state.edits, action);
			return { ...state, edits, remoteChanges: keepHidden(state.remoteChanges, edits) };
		}
		case 'MARK_REMOTE_CHANGES': {
			const { recordId, isKnownToUser } = action;
			return {
				...state,
				remoteChanges: {
					...state.remoteChanges,
					[recordId]: markChanges(state.remoteChanges[recordId], isKnownToUser),
				},
			};
		}
		case 'FORGET_ENTITY_RECORD': {
			const recordKeys = [String(action.recordId)];
			return {
				queriedData: removeItems(state.queriedData, recordKeys),
				edits: omitKeys(state.edits, recordKeys),
				remoteChanges: omitKeys(state.remoteChanges, recordKeys),
				saving: omitKeys(state.saving, recordKeys),
				deleting: omitKeys(state.deleting, recordKeys),
				revisions: omitKeys(state.revisions, recordKeys),
			};
		}
		case 'SAVE_ENTITY_RECORD_START':
		case 'SAVE_ENTITY_RECORD_FINISH': {
			const { type, recordId, record = {}, error, isAutosave } = action;
			const pending = type === 'SAVE_ENTITY_RECORD_START';
			// An autosave can change the record itself only if that is a draft.
			const { status } = state.queriedData.items[DEFAULT_CONTEXT]?.[String(recordId)] ?? {};
			const mayChange = pending && (!isAutosave || ['auto-draft', 'draft'].includes(status));
			const unanswered = mayChange ? record : state.saving[String(recordId)]?.unanswered;
			const save: SaveState = { pending, error, isAutosave, unanswered };
			return { ...state, saving: { ...state.saving, [String(recordId)]: save } };
		}
		case 'DELETE_ENTITY_RECORD_START':
		case 'DELETE_ENTITY_RECORD_FINISH': {
			const { type, recordId, error } = action;
			const pending = type === 'DELETE_ENTITY_RECORD_START';
			return { ...state, deleting: { ...state.deleting, [recordId]: { pending, error } } };
		}
		default:
			return state;
	}
}

type Edits = EntityRecordState['edits'];

/** Adds edits to those that the record has. An edit with the value undefined removes the field's edit. */
function addEdits(
	edits: Edits,
	{ recordId, edits: changes }: EntityAction & { type: 'EDIT_ENTITY_RECORD' },
): Edits {
	const key = String(recordId);
	const fields = Object.entries({ ...edits[key], ...changes });
	const present = fields.filter(([, value]) => value !== undefined);
	return { ...edits, [key]: Object.fromEntries(present) };
}

/** Whether the query asks for records in the form in which they are edited, and not as readers see them. */
const isForEditing = (query?: Query): boolean =>
	!query || getQueryParts(query).context === DEFAULT_CONTEXT;

/**
 * Returns the remote changes after the server has sent records. Only records with edits can have such
 * changes, as all others are shown as the server has them.
 */
function updateRemoteChanges(
	{ queriedData, edits, saving, remoteChanges }: EntityRecordState,
	received: QueriedData,
	{ items, query, persistedEdits }: EntityAction & { type: 'RECEIVE_ITEMS' },
	key: string,
): EntityRecordState['remoteChanges'] {
	const recordKeys = isForEditing(query) ? items.map((item) => String(item[key])) : [];
	const found = recordKeys
		.filter((recordKey) => edits[recordKey])
		.map((recordKey) => {
			const [before = {}, now = {}] = [queriedData, received].map(
				(data) => data.items[DEFAULT_CONTEXT]?.[recordKey],
			);
			const sent = saving[recordKey]?.unanswered ?? persistedEdits;
			return [recordKey, findRemoteChanges(remoteChanges[recordKey], { before, now, sent })];
		});
	return found.length > 0 ? { ...remoteChanges, ...Object.fromEntries(found) } : remoteChanges;
}

/**
 * Clears `unanswered` for each received record, as the record itself shows whether the server has stored what
 * the last save sent.
 */
function endDoubt(
	saving: EntityRecordState['saving'],
	{ items, query }: EntityAction & { type: 'RECEIVE_ITEMS' },
	key: string,
): EntityRecordState['saving'] {
	const told = query?._fields || !isForEditing(query) ? [] : items.map((item) => item[key]);
	const settled = told.filter((recordId) => saving[recordId]?.unanswered);
	const ended = settled.map((recordId) => [
		recordId,
		{ ...saving[recordId], unanswered: undefined },
	]);
	return settled.length > 0 ? { ...saving, ...Object.fromEntries(ended) } : saving;
}

/** Returns the edits without those whose value is now the server's, or was sent to the server. */
function dropSettledEdits(
	edits: Edits,
	{ items, query, persistedEdits }: EntityAction & { type: 'RECEIVE_ITEMS' },
	key: string,
): Edits {
	if (!isForEditing(query)) {
		return edits;
	}
	let next = edits;
	for (const item of items) {
		const recordEdits = edits[item[key]];
		if (!recordEdits) {
			continue;
		}
		const settled = Object.keys(recordEdits).filter((field) => {
			const [value, received] = [recordEdits[field], item[field]];
			return (
				dequal(value, received?.raw ?? received) ||
				(persistedEdits && dequal(value, persistedEdits[field]))
			);
		});
		const rest = omitKeys(recordEdits, settled);
		next =
			Object.keys(rest).length > 0
				? { ...next, [item[key]]: rest }
				: omitKeys(next, [String(item[key])]);
	}
	return next;
}
