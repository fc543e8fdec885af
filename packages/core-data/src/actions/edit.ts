import { dequal } from 'dequal/lite';
import type { EntityRecord, RecordKey } from '../entities/types';
import type { Action } from '../state/actions';
import { canBeShared, shareEdits } from '../sync/shared-records';
import { isSyncOn } from '../sync/switches';
import type { Thunk } from './thunk';

export interface EditOptions {
	/** The edit is no step for undo. */
	undoIgnore?: boolean;
	/** More edits of its kind may follow, as while somebody types: it goes with the step before it. */
	isCached?: boolean;
}

/**
 * Edits fields of a record. A value that the record has without it takes the edit of that field back. A
 * function stands for its result, which is asked for when somebody needs the value.
 */
export const editEntityRecord =
	(
		kind: string,
		name: string,
		recordId: RecordKey | undefined,
		edits: EntityRecord,
		{ undoIgnore, isCached }: EditOptions = {},
	): Thunk =>
	({ select, dispatch }) => {
		const config = select.getEntityConfig(kind, name);
		if (!config) {
			throw new Error(`The entity being edited (${kind}, ${name}) does not have a loaded config.`);
		}
		const raw = select.getRawEntityRecord(kind, name, recordId);
		const edited = select.getEditedEntityRecord(kind, name, recordId) || undefined;
		// What the server has is about to change: going back to it is an edit like any other then.
		const isSaving = select.isSavingEntityRecord(kind, name, recordId);
		const changes = Object.entries(edits).map(([field, value]) => {
			const from = edited?.[field];
			const isMerged = config.mergedEdits?.[field] && value !== undefined;
			return [field, { from, to: isMerged ? { ...from, ...value } : value }] as const;
		});
		const edit: Action = {
			type: 'EDIT_ENTITY_RECORD',
			kind,
			name,
			recordId,
			edits: Object.fromEntries(
				changes.map(([field, { to }]) => [
					field,
					!isSaving && dequal(to, raw?.[field]) ? undefined : to,
				]),
			),
		};
		const remember = () => {
			const entry = { id: { kind, name, recordId }, changes: Object.fromEntries(changes) };
			if (undoIgnore) {
				select.getUndoManager().amendPresent(entry);
			} else {
				select.getUndoManager().addRecord([entry], isCached);
			}
		};
		if (isSyncOn() && canBeShared(config)) {
			// No step for undo: it would take back what others have written since.
			shareEdits(config, recordId, edit.edits).catch(remember);
		} else {
			remember();
		}
		dispatch(edit);
	};

export const undo =
	(): Thunk =>
	({ select, dispatch }) => {
		const record = select.getUndoManager().undo();
		if (record) {
			dispatch<Action>({ type: 'UNDO', record });
		}
	};

export const redo =
	(): Thunk =>
	({ select, dispatch }) => {
		const record = select.getUndoManager().redo();
		if (record) {
			dispatch<Action>({ type: 'REDO', record });
		}
	};

/** Closes the step that cached edits went into. */
export const __unstableCreateUndoLevel =
	(..._record: unknown[]): Thunk =>
	({ select }) => {
		select.getUndoManager().addRecord();
	};
