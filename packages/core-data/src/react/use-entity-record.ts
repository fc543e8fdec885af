import { EMPTY_OBJECT } from '@veltrane/data';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { useMemo } from 'react';
import type { EditOptions } from '../actions/edit';
import type { SaveOptions } from '../actions/save';
import type { EntityRecord, RecordKey } from '../entities/types';
import { store } from '../store';
import { type QueryStatus, useResolvedSelect } from './use-resolved-select';

/** Without a true `enabled`, nothing is read. */
export interface QueryOptions {
	enabled?: boolean;
}

export const ENABLED: QueryOptions = { enabled: true };

/** The loading of a record; a hook that is off says nothing of it. */
export interface EntityRecordResult extends Partial<QueryStatus> {
	/** As the server has it. */
	record: EntityRecord | null | undefined;
	/** With what was edited since. */
	editedRecord: EntityRecord | false;
	hasEdits: boolean;
	edits: EntityRecord;
	edit: (edits: EntityRecord, options?: EditOptions) => void;
	/** Saves the edits; fails when the server refuses, unless `throwOnError` is false. */
	save: (options?: SaveOptions) => Promise<EntityRecord | undefined>;
}

/** A record, loaded when it is missing, and what edits and saves it. */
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
