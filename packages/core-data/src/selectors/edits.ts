import { EMPTY_OBJECT, createSelector } from '@veltrane/data';
import { deprecated } from '@veltrane/deprecated';
import { DEFAULT_ENTITY_KEY } from '../entities/constants';
import type { EntityRecord, RecordKey } from '../entities/types';
import { omitKeys } from '../state/same-or-changed';
import type { State } from '../state';
import type { UndoManager } from '../undo/undo-manager';
import {
	getEditedEntityRecord,
	getEntityConfig,
	getEntityRecord,
	getEntityRecordEdits,
} from './records';
import { readAllRecords, readConfigs, readEntity, readEntry } from './state-parts';

/** Returns the edits that a save would send. */
export const getEntityRecordNonTransientEdits = createSelector(
	(state: State, kind: string, name: string, key?: RecordKey): EntityRecord => {
		const edits = getEntityRecordEdits(state, kind, name, key) ?? EMPTY_OBJECT;
		const { transientEdits = {} } = getEntityConfig(state, kind, name) ?? {};
		const fields = Object.keys(transientEdits).filter((field) => transientEdits[field]);
		return omitKeys(edits, fields);
	},
	(state, kind, name, key) => [readConfigs(state), getEntityRecordEdits(state, kind, name, key)],
);

/** Whether the record has edits that can be saved, or is being saved. */
export const hasEditsForEntityRecord = (
	state: State,
	kind: string,
	name: string,
	key?: RecordKey,
): boolean =>
	isSavingEntityRecord(state, kind, name, key) ||
	Object.keys(getEntityRecordNonTransientEdits(state, kind, name, key)).length > 0;

export const isSavingEntityRecord = (
	state: State,
	kind: string,
	name: string,
	key?: RecordKey,
): boolean => readEntry(readEntity(state, kind, name)?.saving, key)?.pending ?? false;

export function isAutosavingEntityRecord(
	state: State,
	kind: string,
	name: string,
	key?: RecordKey,
): boolean {
	const saving = readEntry(readEntity(state, kind, name)?.saving, key);
	return Boolean(saving?.pending && saving.isAutosave);
}

export const isDeletingEntityRecord = (
	state: State,
	kind: string,
	name: string,
	key?: RecordKey,
): boolean => readEntry(readEntity(state, kind, name)?.deleting, key)?.pending ?? false;

export const getLastEntitySaveError = (
	state: State,
	kind: string,
	name: string,
	key?: RecordKey,
): unknown => readEntry(readEntity(state, kind, name)?.saving, key)?.error;

export const getLastEntityDeleteError = (
	state: State,
	kind: string,
	name: string,
	key?: RecordKey,
): unknown => readEntry(readEntity(state, kind, name)?.deleting, key)?.error;

/** Describes a record to the user, who decides whether to save it. */
export interface DirtyEntityRecord {
	key: RecordKey | undefined;
	title: string;
	name: string;
	kind: string;
}

type Test = (state: State, kind: string, name: string, key?: RecordKey) => boolean;

/**
 * Creates a selector that lists the records with an entry in this part of their entity's state, if they pass
 * the test.
 */
const listRecords = (part: 'edits' | 'saving', isListed: Test) =>
	createSelector(
		(state: State): readonly DirtyEntityRecord[] =>
			readConfigs(state)
				// If an entity has more than one configuration, its records are listed only once.
				.filter((config) => getEntityConfig(state, config.kind, config.name) === config)
				.flatMap(({ kind, name, key = DEFAULT_ENTITY_KEY, getTitle }) =>
					Object.keys(readEntity(state, kind, name)?.[part] ?? {})
						.filter((recordKey) => isListed(state, kind, name, recordKey))
						.map((recordKey) => {
							const record = getEditedEntityRecord(state, kind, name, recordKey);
							const title = (record && getTitle?.(record)) || '';
							return { key: record ? record[key] : undefined, title, name, kind };
						}),
				),
		(state) => [readAllRecords(state)],
	);

export const __experimentalGetDirtyEntityRecords = listRecords(
	'edits',
	(...record) => Boolean(getEntityRecord(...record)) && hasEditsForEntityRecord(...record),
);

export const __experimentalGetEntitiesBeingSaved = listRecords('saving', isSavingEntityRecord);

/** Returns a number that changes with each edit, undo and redo of any record. */
export const getReferenceByDistinctEdits = (state: State): number => state.editsReference;

/**
 * Returns the undo history. This is always the same object, so views can't see that it has changed. They are
 * updated because `editsReference` is read as well, which changes with each edit.
 */
function readHistory({ editsReference: _changesWithIt, undoManager }: State): UndoManager {
	return undoManager;
}

export const hasUndo = (state: State): boolean => readHistory(state).hasUndo();

export const hasRedo = (state: State): boolean => readHistory(state).hasRedo();

export function getUndoEdit(_state: State): undefined {
	deprecated("select( 'core' ).getUndoEdit()", { since: '6.3' });
}

export function getRedoEdit(_state: State): undefined {
	deprecated("select( 'core' ).getRedoEdit()", { since: '6.3' });
}
