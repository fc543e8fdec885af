import { request } from '@veltrane/fetch';
import { __ } from '@veltrane/i18n';
import { addQueryArgs } from '@veltrane/url';
import { DEFAULT_ENTITY_KEY } from '../entities/constants';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { findRemoteChanges } from '../state/remote-changes';
import { isShared } from '../sync/shared-records';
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

/** The time after which an answer no longer tells what the server has now, in milliseconds. */
const LONGEST_WAY = 15_000;

async function ask(
	config: EntityConfig,
	recordId: RecordKey,
	query: object = {},
): Promise<EntityRecord> {
	const path = addQueryArgs(routeOf(config, recordId), { ...config.baseURLParams, ...query });
	const start = Date.now();
	const answer = await request({ path });
	// A laptop that was closed meanwhile reads the answer when it is opened again, perhaps hours later.
	const isLate = Date.now() - start > LONGEST_WAY;
	return readSaved(isLate ? await request({ path }) : answer, config, recordId);
}

/**
 * Whether the server has sent an older version of the record than `known`. Some sites read from copies of
 * their database, which are behind for a moment after each save.
 */
function isOutdated(record: EntityRecord, known: EntityRecord = {}): boolean {
	const field = 'modified_gmt' in known ? 'modified_gmt' : 'modified';
	return record[field] < known[field];
}

/**
 * Whether the server may have a newer version of the record than `known`. If the record has no time of its
 * last change, this is always possible. For a record that users edit together, only a new status counts, as
 * its texts are updated in another way.
 */
export async function mayHaveChanged(
	config: EntityConfig,
	recordId: RecordKey,
	known: EntityRecord = {},
): Promise<boolean> {
	const record = await ask(config, recordId, { _fields: 'id,status,modified,modified_gmt' });
	const { status, modified } = record;
	const hasNewTexts = !isShared(config) && (!modified || modified !== known.modified);
	return !isOutdated(record, known) && (hasNewTexts || status !== known.status);
}

/** Fetches a record as the server has it now, and stores it unless it is outdated. */
export async function readStored(
	store: Args,
	config: EntityConfig,
	recordId: RecordKey,
	keepsBlocks?: () => boolean,
): Promise<EntityRecord> {
	const stored = await ask(config, recordId);
	const known = store.select.getRawEntityRecord(config.kind, config.name, recordId);
	if (!isOutdated(stored, known)) takeOver(store, config, recordId, stored, { keepsBlocks });
	return stored;
}

/**
 * Calls `receive`, which stores records from the server. Then removes the undo steps of each text that was
 * changed elsewhere and is shown now. They would bring the former text back, and the next save would replace
 * the new one without a warning.
 */
export function forgetReplaced(
	{ select }: Args,
	{ kind, name }: EntityConfig,
	recordIds: readonly (RecordKey | undefined)[],
	receive: () => void,
	sent?: EntityRecord,
): void {
	// Only records that were read before are read here, as the selector would fetch all others.
	const known = recordIds
		.filter((recordId) => select.hasStartedResolution('getEntityRecord', [kind, name, recordId]))
		.map((recordId) => {
			const record = [kind, name, recordId!] as const;
			const former = select.getRemoteChanges(...record);
			const before = select.getRawEntityRecord(...record) ?? {};
			return { record, former, before, sent: select.getUnansweredSave(...record) ?? sent };
		});
	receive();
	for (const { record, former, ...change } of known) {
		const now = select.getRawEntityRecord(...record) ?? {};
		const changes = findRemoteChanges(former, { ...change, now });
		const hidden = select.getRemoteChanges(...record);
		const shown = Object.keys(changes).filter((field) => !(field in hidden));
		select.getUndoManager().forget({ kind, name, recordId: record[2] }, shown);
	}
}

/**
 * Stores a record from the server. If the record is the answer to a save, `sent` contains the saved edits.
 * The blocks that were edited usually stay after a save. But if the content was changed elsewhere, they are
 * removed so that the new content is shown. If `keepsBlocks` returns true, the blocks stay all the same, and
 * the next save of the content tells the user about the change.
 */
export function takeOver(
	store: Args,
	config: EntityConfig,
	recordId: RecordKey | undefined,
	stored: EntityRecord,
	{ sent, keepsBlocks }: { sent?: EntityRecord; keepsBlocks?: () => boolean } = {},
): void {
	const { select, dispatch, registry } = store;
	const record = [config.kind, config.name, recordId] as const;
	const receive = () => {
		dispatch.receiveEntityRecords(config.kind, config.name, stored, undefined, true, sent);
		const isEdited = 'content' in (select.getEntityRecordEdits(...record) ?? {});
		if (
			select.getRemoteChanges(...record).content &&
			!isEdited &&
			!keepsBlocks?.() &&
			!isShared(config)
		) {
			const none = { blocks: undefined, selection: undefined };
			dispatch.editEntityRecord(...record, none, { undoIgnore: true });
		}
	};
	registry.batch(() => forgetReplaced(store, config, [recordId], receive, sent));
}

/** Updates a record to the version that the server has now, unless the record has edits. */
export const refreshEntityRecord =
	(kind: string, name: string, recordId: RecordKey): Thunk<Promise<void>> =>
	async (store) => {
		const { select } = store;
		const config = select.getEntityConfig(kind, name);
		const known = select.getEntityRecord(kind, name, recordId);
		if (!config || !known || isShared(config)) return;
		// This is checked again after each request, as the user may have begun to write or saved the record
		// meanwhile.
		const isLeftAlone = () =>
			select.getEntityRecord(kind, name, recordId) === known &&
			!select.hasEditsForEntityRecord(kind, name, recordId);
		if (!isLeftAlone()) return;
		const hasRemoteChanges = Object.keys(select.getRemoteChanges(kind, name, recordId)).length > 0;
		if (!hasRemoteChanges && !(await mayHaveChanged(config, recordId, known))) return;
		const stored = await ask(config, recordId);
		if (isLeftAlone() && !isOutdated(stored, known)) takeOver(store, config, recordId, stored);
	};
