import { dequal } from 'dequal/lite';
import type { EntityRecord, RecordKey } from '../entities/types';
import type { Action } from '../state/actions';
import { omitKeys } from '../state/same-or-changed';
import { isShared, shareEdits } from '../sync/shared-records';
import type { UndoEntry, UndoRecord } from '../undo/undo-manager';
import type { Args, Thunk } from './thunk';

export interface EditOptions {
	/** Whether the edit adds no step to the undo history. */
	undoIgnore?: boolean;
	/** Whether more edits of this kind may follow, such as while the user types. Undo reverts them together. */
	isCached?: boolean;
}

/**
 * Returns a function that turns a field's new value into the edit of that field. If the record has the value
 * stored already, the edit is undefined. But as long as the last save has no answer, it isn't known what the
 * server has, so every value counts as an edit.
 */
function settleAgainstStored(select: Args['select'], { kind, name, recordId }: UndoEntry['id']) {
	const stored = select.isRecordInDoubt(kind, name, recordId)
		? undefined
		: select.getRawEntityRecord(kind, name, recordId);
	return (field: string, value: unknown) => (dequal(value, stored?.[field]) ? undefined : value);
}

/**
 * Edits fields of a record. If a field gets the value that is stored anyway, its edit is removed. In place of
 * a value there can be a function, which is called with the edited record when the value is needed.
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
		// Later letters of a text that is typed as HTML don't ask for blocks, as each would parse the whole text.
		const changesBlocks = 'blocks' in edits || ('content' in edits && !isCached);
		const blocks = changesBlocks ? select.getEntityBlocks(kind, name, recordId!) : undefined;
		const remember = () => {
			const steps = omitKeys(Object.fromEntries(changes), config.accessFields ?? []);
			const entry = { id, changes: steps, blocks };
			if (undoIgnore) {
				select.getUndoManager().amendPresent(entry);
			} else {
				select.getUndoManager().addRecord([entry], isCached);
			}
		};
		if (isShared(config)) {
			// A shared edit adds no undo step, as undoing it would also revert what others have written
			// since. If the record turns out not to be shared, `shareEdits` rejects, and the step is added.
			shareEdits(config, recordId, edit.edits).catch(remember);
		} else {
			remember();
		}
		dispatch(edit);
	};

/**
 * Returns the undo step with values that can be applied as edits. A value that the record has stored anyway
 * becomes undefined, which removes the field's edit.
 */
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

/** Closes the latest undo step, so that later edits with `isCached` begin a new one. */
export const __unstableCreateUndoLevel =
	(..._record: unknown[]): Thunk =>
	({ select }) => {
		select.getUndoManager().addRecord();
	};
