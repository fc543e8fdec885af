import { EMPTY_OBJECT } from '@veltrane/data';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { useMemo } from 'react';
import type { EditOptions } from '../actions/edit';
import type { SaveOptions } from '../actions/save';
import type { EntityRecord, RecordKey } from '../entities/types';
import { store } from '../store';
import { type QueryStatus, useResolvedSelect } from './use-resolved-select';

/** Options for loading data. Nothing is loaded unless `enabled` is true. */
export interface QueryOptions {
	enabled?: boolean;
}

export const ENABLED: QueryOptions = { enabled: true };

/** A record and the state of its loading. If the hook isn't enabled, there is no such state. */
export interface EntityRecordResult extends Partial<QueryStatus> {
	/** The record as the server has it. */
	record: EntityRecord | null | undefined;
	/** The record with its edits. */
	editedRecord: EntityRecord | false;
	hasEdits: boolean;
	edits: EntityRecord;
	edit: (edits: EntityRecord, options?: EditOptions) => void;
	/** Saves the edits. Throws if the server refuses them, unless `throwOnError` is false. */
	save: (options?: SaveOptions) => Promise<EntityRecord | undefined>;
}

/** Returns a record, and functions that edit and save it. Loads the record if it is missing. */
export function useEntityRecord(
	kind: string,
	name: string,
	recordId?: RecordKey,
	{ enabled = false }: QueryOptions = ENABLED,
): EntityRecordResult {
	const { editEntityRecord, saveEditedEntityRecord } = useDispatch(store);
	const mutations = useMemo(
		() => ({
			edit: (edits: EntityRecord, options: EditOptions = {}) =>
				editEntityRecord(kind, name, recordId, edits, options),
			save: (options: SaveOptions = {}) =>
				saveEditedEntityRecord(kind, name, recordId, { throwOnError: true, ...options }),
		}),
		[editEntityRecord, saveEditedEntityRecord, kind, name, recordId],
	);
	const edited = useSelect(
		(select) => {
			if (!enabled) {
				return { editedRecord: EMPTY_OBJECT, hasEdits: false, edits: EMPTY_OBJECT };
			}
			const selectors = select(store);
			return {
				editedRecord: selectors.getEditedEntityRecord(kind, name, recordId),
				hasEdits: selectors.hasEditsForEntityRecord(kind, name, recordId),
				edits: selectors.getEntityRecordNonTransientEdits(kind, name, recordId),
			};
		},
		[kind, name, recordId, enabled],
	);
	const { data: record, ...status } = useResolvedSelect(
		(query) => (enabled ? query(store).getEntityRecord(kind, name, recordId) : { data: null }),
		[kind, name, recordId, enabled],
	);
	return { record, ...edited, ...status, ...mutations };
}
