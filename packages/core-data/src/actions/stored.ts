import { request } from '@veltrane/fetch';
import { __ } from '@veltrane/i18n';
import { addQueryArgs } from '@veltrane/url';
import { DEFAULT_ENTITY_KEY } from '../entities/constants';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { canBeShared } from '../sync/shared-records';
import { isSyncOn } from '../sync/switches';
import type { Args, Thunk } from './thunk';
import { routeOf } from './write';

export const keyFieldOf = (config?: EntityConfig): string => config?.key ?? DEFAULT_ENTITY_KEY;

/** Whoever sends something else isn't the site, such as the network of a hotel that wants a login first. */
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

/** Whether the server may have something else than it told last. Where records have no time of change, it may. */
export async function mayHaveChanged(
	config: EntityConfig,
	recordId: RecordKey,
	known: EntityRecord = {},
): Promise<boolean> {
	const { status, modified } = await ask(config, recordId, { _fields: 'id,status,modified' });
	return !modified || modified !== known.modified || status !== known.status;
}

/** Receives the record as the server has it now. */
export async function readStored(
	store: Args,
	config: EntityConfig,
	recordId: RecordKey,
): Promise<EntityRecord> {
	const stored = await ask(config, recordId);
	takeOver(store, config, recordId, stored);
	return stored;
}

/**
 * Receives a record from the server, with what that was sent if this is its answer. Blocks outlast a save: where the
 * text was changed elsewhere by then, they go, and so does undo, which would bring the former text back.
 */
export function takeOver(
	{ select, dispatch, registry }: Args,
	config: EntityConfig,
	recordId: RecordKey | undefined,
	stored: EntityRecord,
	sent?: EntityRecord,
): void {
	const record = [config.kind, config.name, recordId] as const;
	registry.batch(() => {
		dispatch.receiveEntityRecords(config.kind, config.name, stored, undefined, true, sent);
		const isEdited = 'content' in (select.getEntityRecordEdits(...record) ?? {});
		if (select.getNews(...record).content && !isEdited && !(isSyncOn() && canBeShared(config))) {
			const none = { blocks: undefined, selection: undefined };
			dispatch.editEntityRecord(...record, none, { undoIgnore: true });
			select.getUndoManager().clear();
		}
	});
}

/** Has a record that nobody edits here shown as the server has it by now. */
export const refreshEntityRecord =
	(kind: string, name: string, recordId: RecordKey): Thunk<Promise<void>> =>
	async (store) => {
		const { select } = store;
		const config = select.getEntityConfig(kind, name);
		const known = select.getEntityRecord(kind, name, recordId);
		if (!config || !known || (isSyncOn() && canBeShared(config))) return;
		// Somebody may begin to write while the server takes its time, or save.
		const isLeftAlone = () =>
			select.getEntityRecord(kind, name, recordId) === known &&
			!select.hasEditsForEntityRecord(kind, name, recordId);
		if (!isLeftAlone()) return;
		const hasNews = Object.keys(select.getNews(kind, name, recordId)).length > 0;
		if (!hasNews && !(await mayHaveChanged(config, recordId, known))) return;
		const stored = await ask(config, recordId);
		if (isLeftAlone()) takeOver(store, config, recordId, stored);
	};
