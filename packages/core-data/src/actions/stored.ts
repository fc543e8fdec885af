import { request } from '@veltrane/fetch';
import { __ } from '@veltrane/i18n';
import { addQueryArgs } from '@veltrane/url';
import { DEFAULT_ENTITY_KEY } from '../entities/constants';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { findRemoteChanges } from '../state/remote-changes';
import { canBeShared } from '../sync/shared-records';
import { isSyncOn } from '../sync/switches';
import type { Args, Thunk } from './thunk';
import { routeOf } from './write';

export const keyFieldOf = (config?: EntityConfig): string => config?.key ?? DEFAULT_ENTITY_KEY;

/**
 * Returns the record in the server's answer. Throws if the answer contains no record: it may come from
 * somewhere else, such as the login page of a hotel's network.
 */
export function readSaved(
	answer: unknown,
	config: EntityConfig,
	recordId?: RecordKey,
): EntityRecord {
	const fields = Object(answer) as EntityRecord;
	if (fields !== answer || Array.isArray(answer) || (recordId && !fields[keyFieldOf(config)])) {
		throw new Error(__('The response is not a valid JSON response.'));
	}
	return fields;
}

async function ask(
	config: EntityConfig,
	recordId: RecordKey,
	query: object = {},
): Promise<EntityRecord> {
	const path = addQueryArgs(routeOf(config, recordId), { ...config.baseURLParams, ...query });
	return readSaved(await request({ path }), config, recordId);
}

/**
 * Whether the server may have a newer version of the record than `known`. If the record has no time of its
 * last change, this is always possible.
 */
export async function mayHaveChanged(
	config: EntityConfig,
	recordId: RecordKey,
	known: EntityRecord = {},
): Promise<boolean> {
	const { status, modified } = await ask(config, recordId, { _fields: 'id,status,modified' });
	return !modified || modified !== known.modified || status !== known.status;
}

/** Fetches a record as the server has it now, and stores it. */
export async function readStored(
	store: Args,
	config: EntityConfig,
	recordId: RecordKey,
	keepsBlocks?: () => boolean,
): Promise<EntityRecord> {
	const stored = await ask(config, recordId);
	takeOver(store, config, recordId, stored, { keepsBlocks });
	return stored;
}

/**
 * Stores a record from the server. If the record is the answer to a save, `sent` contains the saved edits.
 * The blocks that were edited usually stay after a save. But if the content was changed elsewhere, they are
 * removed so that the new content is shown. If `keepsBlocks` returns true, the blocks stay all the same, and
 * the next save of the content tells the user about the change.
 *
 * Of each text that was changed elsewhere and is shown now, the undo steps are removed. They would bring the
 * former text back, and the next save would replace the new one without a warning.
 */
export function takeOver(
	{ select, dispatch, registry }: Args,
	config: EntityConfig,
	recordId: RecordKey | undefined,
	stored: EntityRecord,
	{ sent, keepsBlocks }: { sent?: EntityRecord; keepsBlocks?: () => boolean } = {},
): void {
	const record = [config.kind, config.name, recordId] as const;
	const before = (recordId && select.getRawEntityRecord(...record)) || {};
	const unanswered = select.getUnansweredSave(...record);
	registry.batch(() => {
		dispatch.receiveEntityRecords(config.kind, config.name, stored, undefined, true, sent);
		if (!recordId || (isSyncOn() && canBeShared(config))) return;
		const now = select.getRawEntityRecord(...record) ?? {};
		const edits = select.getEntityRecordEdits(...record) ?? {};
		const changes = findRemoteChanges(select.getRemoteChanges(...record), {
			before,
			now,
			sent: unanswered ?? sent,
		});
		const shown = Object.keys(changes).filter(
			(field) => !(field in edits || (field === 'content' && keepsBlocks?.())),
		);
		if (shown.includes('content')) {
			const none = { blocks: undefined, selection: undefined };
			dispatch.editEntityRecord(...record, none, { undoIgnore: true });
		}
		select.getUndoManager().forget({ kind: config.kind, name: config.name, recordId }, shown);
	});
}

/** Updates a record to the version that the server has now, unless the record has edits. */
export const refreshEntityRecord =
	(kind: string, name: string, recordId: RecordKey): Thunk<Promise<void>> =>
	async (store) => {
		const { select } = store;
		const config = select.getEntityConfig(kind, name);
		const known = select.getEntityRecord(kind, name, recordId);
		if (!config || !known || (isSyncOn() && canBeShared(config))) return;
		// This is checked again after each request, as the user may have begun to write or saved the record
		// meanwhile.
		const isLeftAlone = () =>
			select.getEntityRecord(kind, name, recordId) === known &&
			!select.hasEditsForEntityRecord(kind, name, recordId);
		if (!isLeftAlone()) return;
		const hasRemoteChanges = Object.keys(select.getRemoteChanges(kind, name, recordId)).length > 0;
		if (!hasRemoteChanges && !(await mayHaveChanged(config, recordId, known))) return;
		const stored = await ask(config, recordId);
		if (isLeftAlone()) takeOver(store, config, recordId, stored);
	};
