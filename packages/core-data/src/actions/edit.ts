import { dequal } from 'dequal/lite';
import type { EntityRecord, RecordKey } from '../entities/types';
import type { Action } from '../state/actions';
import { omitKeys } from '../state/same-or-changed';
import { canBeShared, shareEdits } from '../sync/shared-records';
import { isSyncOn } from '../sync/switches';
import type { UndoEntry, UndoRecord } from '../undo/undo-manager';
import type { Args, Thunk } from './thunk';

export interface EditOptions {
	/** The edit is no step for undo. */
	undoIgnore?: boolean;
	/** More edits of its kind may follow, as while somebody types: it goes with the step before it. */
	isCached?: boolean;
}

/**
 * Gives the edit that a value makes of its field: none where the record has that value without it. While
 * the server may have something else, going back to what it told last is an edit like any other.
 */
function settleAgainstStored(select: Args['select'], { kind, name, recordId }: UndoEntry['id']) {
	const stored = select.isRecordInDoubt(kind, name, recordId)
		? undefined
		: select.getRawEntityRecord(kind, name, recordId);
	return (field: string, value: unknown) => (dequal(value, stored?.[field]) ? undefined : value);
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
		const edited = select.getEditedEntityRecord(kind, name, recordId) || undefined;
		const changes = Object.entries(edits).map(([field, value]) => {
			const from = edited?.[field];
			const isMerged = config.mergedEdits?.[field] && value !== undefined;
			return [field, { from, to: isMerged ? { ...from, ...value } : value }] as const;
		});
		const id = { kind, name, recordId };
		const settle = settleAgainstStored(select, id);
		const edit: Action = {
			type: 'EDIT_ENTITY_RECORD',
			...id,
			edits: Object.fromEntries(changes.map(([field, { to }]) => [field, settle(field, to)])),
		};
		const remember = () => {
			const steps = omitKeys(Object.fromEntries(changes), config.accessFields ?? []);
			const entry = { id, changes: steps };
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

/** The step as edits are made: what leads to a value that the record has anyway takes its edit back. */
const settleStep = (select: Args['select'], step: UndoRecord): UndoRecord =>
	step.map(({ id, changes }) => {
		const settle = settleAgainstStored(select, id);
		const settled = Object.entries(changes).map(
			([field, { from, to }]) =>
				[field, { from: settle(field, from), to: settle(field, to) }] as const,
		);
		return { id, changes: Object.fromEntries(settled) };
	});

export const undo =
	(): Thunk =>
	({ select, dispatch }) => {
		const record = select.getUndoManager().undo();
		if (record) {
			dispatch<Action>({ type: 'UNDO', record: settleStep(select, record) });
		}
	};

export const redo =
	(): Thunk =>
	({ select, dispatch }) => {
		const record = select.getUndoManager().redo();
		if (record) {
			dispatch<Action>({ type: 'REDO', record: settleStep(select, record) });
		}
	};

/** Closes the step that cached edits went into. */
export const __unstableCreateUndoLevel =
	(..._record: unknown[]): Thunk =>
	({ select }) => {
		select.getUndoManager().addRecord();
	};
