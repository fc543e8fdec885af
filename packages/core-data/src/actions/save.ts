import { dequal } from 'dequal/lite';
import { type Access, hasReaders } from '../entities/has-readers';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { getNestedValue, pickFields, setNestedValue } from '../queried-data/fields';
import { asSent } from '../queried-data/receive';
import { request } from '@veltrane/fetch';
import type { Action } from '../state/actions';
import { type RemoteChanges, TEXTS } from '../state/remote-changes';
import { omitKeys } from '../state/same-or-changed';
import { isShared, catchUp, shareSave } from '../sync/shared-records';
import { loadEntityConfig } from './load-entities';
import { keepFromReaders, mayTakeAutosave, spareOthers } from './spare-others';
import { keyFieldOf, readSaved, readStored, takeOver } from './stored';
import type { Args, Thunk } from './thunk';
import { type RequestOptions, attempt, inTurn, routeOf } from './write';

export interface SaveOptions extends RequestOptions {
	/**
	 * Whether to save the edits as an autosave: a version beside the record, which itself stays as it is. But
	 * if the record is the user's own draft, the site may write the autosave into it.
	 */
	isAutosave?: boolean;
	/**
	 * Whether the save was requested for a record without readers. If the record has readers by the time the
	 * save is sent, the save fails, so that they don't get an unfinished text.
	 */
	isForDraft?: boolean;
	/**
	 * Whether the save fails if it would replace something that was changed elsewhere and isn't shown here.
	 * The error tells the user about it. If the user had requested this save, the next one replaces the
	 * change, but an autosave never does.
	 */
	sparesOthers?: boolean;
	/** The record's remote changes when the user requested the save. By default, the present ones. */
	remoteChanges?: RemoteChanges;
	/**
	 * Whether the record's blocks have to stay even if its content was changed elsewhere: an upload looks for
	 * its block when it ends. This is called whenever the server has sent the record.
	 */
	keepsBlocks?: () => boolean;
}

interface EditedSaveOptions extends SaveOptions {
	/**
	 * Work that the save waits for, such as the creation of a term. The save includes the edits that result
	 * from it.
	 */
	after?: Promise<unknown>;
}

/**
 * Sends a record's fields to the server, and stores its answer. Edits that were sent are removed, while edits
 * that were made in the meantime stay.
 */
export const saveEntityRecord =
	(
		kind: string,
		name: string,
		record: EntityRecord,
		{
			isAutosave = false,
			isForDraft = false,
			sparesOthers = false,
			remoteChanges,
			keepsBlocks,
			__unstableFetch = request,
			throwOnError = false,
		}: SaveOptions = {},
	): Thunk<Promise<EntityRecord | undefined>> =>
	async (store) => {
		const { dispatch, select } = store;
		// If the entity's configuration isn't loaded yet, the id is read from the default key field.
		const recordId: RecordKey | undefined = record[keyFieldOf(select.getEntityConfig(kind, name))];
		const save = { kind, name, recordId, isAutosave };
		// Fields that are functions are called before the save waits for anything, as undo could change the
		// record that they read.
		const wanted = resolveValues(store, save, record);
		const edits = select.getEntityRecordEdits(kind, name, recordId) ?? {};
		const edited = Object.keys(wanted).filter((field) => field in edits);
		const leftAlone = isAutosave ? findLeftAlone(store, save, omitKeys(wanted, edited)) : [];
		const changesAtRequest = remoteChanges ?? select.getRemoteChanges(kind, name, recordId);
		const config = await loadEntityConfig(dispatch, kind, name);
		if (!config || config.__experimentalNoFetch) {
			return undefined;
		}
		const send: Send = isAutosave ? sendAutosave : sendRecord;
		return inTurn(dispatch, [kind, name, recordId], () =>
			attempt(
				async () => {
					const asked = {
						isAutosave,
						isForDraft,
						sparesOthers,
						changesAtRequest,
						wanted,
						edited,
						keepsBlocks,
					};
					const values =
						// Only a save through the usual request function first asks the server about remote
						// changes. If the caller brings a function of its own, the usual one may not reach
						// the server.
						recordId && config.accessFields && __unstableFetch === request
							? await spareOthers(store, config, recordId, asked)
							: wanted;
					const { password }: Access = select.getEntityRecordEdits(kind, name, recordId) ?? {};
					// The record is only read if this is necessary, as the selector would fetch a missing
					// record.
					if (!isAutosave && (isForDraft || password === true)) {
						const stored = select.getRawEntityRecord(kind, name, recordId);
						const next = { ...stored, password, ...values };
						if (recordId && isForDraft && hasReaders(next)) {
							dispatch.markRemoteChanges(kind, name, recordId, true);
						}
						keepFromReaders(next, isForDraft);
					}
					if (isAutosave && Object.keys(values).length === 1) {
						// There is nothing to store besides the key. Such an autosave only asks what became
						// of an earlier save without an answer, and `spareOthers` has found that out by now.
						return select.getRawEntityRecord(kind, name, recordId)!;
					}
					dispatch<Action>({ type: 'SAVE_ENTITY_RECORD_START', ...save, record: values });
					keepNewer(store, save, edited, values);
					return sendAmongOthers(store, config, save, Object.keys(values), (theirs) =>
						send(
							store,
							config,
							{ recordId, values, leftAlone, keepsBlocks },
							theirs,
							__unstableFetch,
						),
					);
				},
				(error) => dispatch<Action>({ type: 'SAVE_ENTITY_RECORD_FINISH', ...save, error }),
				throwOnError,
			),
		);
	};

/**
 * Returns the fields that nobody has edited here, as they still have the values that the server sent last. An
 * autosave contains these fields too.
 */
function findLeftAlone(
	{ select }: Args,
	{ kind, name, recordId }: { kind: string; name: string; recordId?: RecordKey },
	fields: EntityRecord,
): string[] {
	const stored = select.getRawEntityRecord(kind, name, recordId) ?? {};
	return Object.keys(fields).filter((field) => dequal(fields[field], stored[field]));
}

/** Returns the fields with the results of those that are functions. The record's edits get the same results. */
function resolveValues(
	{ select, dispatch }: Args,
	{ kind, name, recordId }: { kind: string; name: string; recordId?: RecordKey },
	record: EntityRecord,
): EntityRecord {
	const values = { ...record };
	for (const [field, value] of Object.entries(record)) {
		if (typeof value !== 'function') {
			continue;
		}
		const edited = select.getEditedEntityRecord(kind, name, recordId);
		values[field] = value(edited || values);
		if (edited) {
			dispatch.editEntityRecord(
				kind,
				name,
				recordId,
				{ [field]: values[field] },
				{ undoIgnore: true },
			);
		}
	}
	return values;
}

/**
 * Makes the present value of each field an edit if this save sends another value. While the save waited, the
 * user may have gone back to a value that the save before it stored, so that there was no edit of the field
 * any more. Without a new edit, this save would replace that value.
 */
function keepNewer(
	{ select, dispatch }: Args,
	{ kind, name, recordId }: { kind: string; name: string; recordId?: RecordKey },
	edited: readonly string[],
	values: EntityRecord,
): void {
	// The record is only read if some of its fields were edited, as the selector would fetch a missing
	// record.
	const now = edited.length > 0 ? select.getEditedEntityRecord(kind, name, recordId) || {} : {};
	// An edit that is a function needs no new edit: no value from the server equals it, so it is never
	// removed.
	const newer = edited.filter(
		(field) => typeof now[field] !== 'function' && !dequal(now[field], values[field]),
	);
	if (newer.length > 0) {
		const edits = Object.fromEntries(newer.map((field) => [field, now[field]]));
		dispatch.editEntityRecord(kind, name, recordId, edits, { undoIgnore: true });
	}
}

/**
 * Returns the server's answer with the texts as they were sent. Sites trim texts and clean their markup, but
 * the user may be about to write on after a space at the end, or where the site has removed something.
 */
function withSentTexts(answer: EntityRecord, sent: EntityRecord): EntityRecord {
	const texts = Object.keys(sent).filter(
		(field) => typeof sent[field] === 'string' && typeof answer[field]?.raw === 'string',
	);
	return {
		...answer,
		...Object.fromEntries(texts.map((field) => [field, asSent(answer[field], sent[field])])),
	};
}

/**
 * Returns a value in a form that can be compared with the site's copy: sites trim texts, and store a post's
 * terms in an order of their own.
 */
function asKept(value: unknown): unknown {
	if (Array.isArray(value)) return value.map((item) => JSON.stringify(item)).sort();
	return typeof value === 'string' ? value.trim() : value;
}

const isKept = (record: EntityRecord, sent: EntityRecord, field: string): boolean =>
	dequal(asKept(record[field]?.raw ?? record[field]), asKept(sent[field]));

/** Whether a record contains everything that was sent, apart from trimmed texts and the order of lists. */
export const isAllKept = (record: EntityRecord, sent: EntityRecord): boolean =>
	Object.keys(sent).every((field) => isKept(record, sent, field));

/**
 * Whether the site has stored what a save sent, so that only its answer was lost. If the save changed the
 * status, the new status alone proves it, as the site may have changed the texts.
 */
function hasTaken(record: EntityRecord, sent: EntityRecord, before: EntityRecord = {}): boolean {
	const isStatusNew = 'status' in sent && sent.status !== before.status;
	const fields = isStatusNew ? ['status'] : Object.keys(sent);
	return fields.every((field) => isKept(record, sent, field));
}

interface Sent {
	readonly answer: EntityRecord;
	/**
	 * The record's new values. Like `fields`, which has the names of the fields that were sent, this is
	 * missing if the site has stored an autosave beside the record.
	 */
	readonly written?: EntityRecord;
	readonly fields?: readonly string[];
}

interface Wanted {
	readonly recordId?: RecordKey;
	readonly values: EntityRecord;
	/** The names of those values that nobody has edited here. They may have been changed elsewhere. */
	readonly leftAlone: readonly string[];
	readonly keepsBlocks: SaveOptions['keepsBlocks'];
}

type Send = (
	store: Args,
	config: EntityConfig,
	wanted: Wanted,
	/** The shared texts of the record, with the changes of all editors. */
	theirs: EntityRecord,
	request: NonNullable<RequestOptions['__unstableFetch']>,
) => Promise<Sent>;

/**
 * Sends a record that other editors may share. The save includes what they have written, and they receive
 * what was saved.
 */
async function sendAmongOthers(
	store: Args,
	config: EntityConfig,
	{ recordId, isAutosave }: { recordId?: RecordKey; isAutosave: boolean },
	edited: readonly string[],
	send: (theirs: EntityRecord) => Promise<Sent>,
): Promise<EntityRecord> {
	const isAmongOthers =
		recordId &&
		isShared(config) &&
		(!isAutosave || (await mayTakeAutosave(store, config, recordId)));
	const theirs = isAmongOthers ? await catchUp(config, recordId, edited) : {};
	const { answer, written, fields = [] } = await send(theirs);
	if (isAmongOthers && written) {
		const unsaved = store.select.getEntityRecordEdits(config.kind, config.name, recordId) ?? {};
		const settled = fields.filter((field) => !(field in unsaved));
		// These are the texts as the site has stored them, which can differ from those that were sent.
		const texts = fields.map((field) => [field, answer[field]?.raw]);
		const stored = Object.fromEntries(texts.filter(([, text]) => typeof text === 'string'));
		// `shareSave` rejects if the record isn't shared, which is no failure of the save.
		shareSave(config, recordId, written, settled, stored).catch(() => {});
	}
	return answer;
}

const withTheirs = (data: EntityRecord, theirs: EntityRecord): EntityRecord => ({
	...data,
	...Object.fromEntries(Object.entries(theirs).filter(([field]) => field in data)),
});

const sendRecord: Send = async (store, config, wanted, theirs, request) => {
	const { recordId, values, keepsBlocks } = wanted;
	const { select } = store;
	const { kind, name, __unstablePrePersist } = config;
	const persisted = recordId ? select.getRawEntityRecord(kind, name, recordId) : undefined;
	const data = { ...values, ...__unstablePrePersist?.(persisted, values) };
	const sent = withTheirs(data, theirs);
	const response = request({
		path: routeOf(config, recordId),
		method: recordId ? 'PUT' : 'POST',
		data: sent,
	});
	let missing: string[] = [];
	const answer = await response
		.then((saved) => readSaved(saved, config, recordId))
		.catch(async (error) => {
			const stored =
				recordId && (await readStored(store, config, recordId, keepsBlocks).catch(() => undefined));
			if (!stored || !hasTaken(stored, sent, persisted)) throw error;
			// The site may have the new status from another save, but not the other fields. Those that are
			// missing stay edits, to be saved later.
			missing = Object.keys(sent).filter((field) => !isKept(stored, sent, field));
			return stored;
		});
	const written = withSentTexts(answer, omitKeys(sent, missing));
	takeOver(store, config, recordId, written, { sent: omitKeys(values, missing), keepsBlocks });
	return { answer, written, fields: Object.keys(data) };
};

const AUTOSAVED = [...TEXTS, 'meta'];
/**
 * The times of a record. `date` is one of them, as a draft without a date of its own has that of its last
 * change.
 */
const TIMES = ['modified', 'modified_gmt', 'date', 'date_gmt'];

const sendAutosave: Send = async (store, config, wanted, theirs, request) => {
	const { recordId, values, leftAlone, keepsBlocks } = wanted;
	const { select, resolveSelect, dispatch } = store;
	const { kind, name } = config;
	const persisted = recordId ? select.getRawEntityRecord(kind, name, recordId) : undefined;
	if (!persisted) {
		throw new Error('A record that was never received can’t be autosaved.');
	}
	const { type, id } = persisted;
	// An autosave contains the status that the server has, never the edited one. Some sites store this field,
	// and would publish a post without being asked to.
	const status = persisted.status === 'auto-draft' ? 'draft' : persisted.status;
	const post = async (texts: EntityRecord) => {
		const fields = Object.keys(texts).filter((field) => AUTOSAVED.includes(field));
		const sent = fields.map((field) => [field, texts[field]]);
		const own: EntityRecord = { status, ...Object.fromEntries(sent) };
		const data = withTheirs(own, theirs);
		const path = `${routeOf(config, recordId)}/autosaves`;
		const answer = readSaved(await request({ path, method: 'POST', data }), config, recordId);
		return { own, data, answer };
	};
	const user = await resolveSelect.getCurrentUser().catch(() => undefined);
	const isOwnDraft = persisted.status === 'draft' && user && persisted.author === user.id;
	let sent = isOwnDraft && (await post(omitKeys(values, leftAlone)));
	// If the site stores the autosave beside the record, the autosave has to contain all texts. The site does
	// this even with the user's own draft if the draft was published elsewhere in the meantime.
	if (!sent || sent.answer.id !== id) {
		// If the earlier autosave can't be loaded, the present texts are saved without it.
		const earlier = await resolveSelect.getAutosave(type, id, user?.id).catch(() => undefined);
		const isOutdated = earlier && earlier.modified_gmt <= persisted.modified_gmt;
		const current = pickFields(persisted, leftAlone);
		sent = await post({ ...persisted, ...(!isOutdated && earlier), ...values, ...current });
	}
	const { own, data, answer } = sent;
	if (answer.id !== id) {
		dispatch.receiveAutosaves(id, answer);
		return { answer };
	}
	// The server has written the autosave into the record itself.
	const now = select.getEditedEntityRecord(kind, name, recordId) || {};
	// If an edit is a function, its present result is compared with the text that was sent: the user may have
	// typed since.
	const settled = TEXTS.filter((field) => {
		const text = now[field];
		return (typeof text === 'function' ? text(now) : text) === own[field];
	});
	const written = findWritten(persisted, { ...data, ...withSentTexts(answer, data) });
	const record = { ...persisted, ...written };
	takeOver(store, config, recordId, record, { sent: pickFields(now, settled), keepsBlocks });
	return { answer, written, fields: TEXTS.filter((field) => field in data) };
};

/**
 * Returns the fields that a site changes when it writes an autosave into a record: the texts, the times and
 * the status of a new post.
 */
function findWritten(persisted: EntityRecord, saved: EntityRecord): EntityRecord {
	const fields = [...TEXTS, ...TIMES].filter((field) => field in saved);
	const isNewDraft = persisted.status === 'auto-draft' && saved.status === 'draft';
	return {
		...Object.fromEntries(fields.map((field) => [field, saved[field]])),
		...(isNewDraft && { status: 'draft' }),
	};
}

/** Saves the edits of a record. Does nothing if there are none. */
export const saveEditedEntityRecord =
	(
		kind: string,
		name: string,
		recordId?: RecordKey,
		{ after, ...options }: EditedSaveOptions = {},
	): Thunk<Promise<EntityRecord | undefined>> =>
	async ({ select, dispatch }) => {
		if (!select.hasEditsForEntityRecord(kind, name, recordId)) {
			return undefined;
		}
		const { getEdits, isForDraft, remoteChanges } = dispatch.prepareSave(kind, name, recordId);
		if (after) {
			await after;
		}
		const config = await loadEntityConfig(dispatch, kind, name);
		if (!config) {
			return undefined;
		}
		const record = { [keyFieldOf(config)]: recordId, ...getEdits() };
		return dispatch.saveEntityRecord(kind, name, record, { ...options, isForDraft, remoteChanges });
	};

/**
 * Saves only some of a record's edits. Each item is the name of a field, or the path of a value inside a
 * field.
 */
export const __experimentalSaveSpecifiedEntityEdits =
	(
		kind: string,
		name: string,
		recordId: RecordKey | undefined,
		items: readonly (string | readonly string[])[],
		options?: SaveOptions,
	): Thunk<Promise<EntityRecord | undefined>> =>
	async ({ select, dispatch }) => {
		if (!select.hasEditsForEntityRecord(kind, name, recordId)) {
			return undefined;
		}
		const edits = select.getEntityRecordNonTransientEdits(kind, name, recordId);
		const record: EntityRecord = {};
		for (const item of items) {
			setNestedValue(record, item, getNestedValue(edits, item));
		}
		const config = await loadEntityConfig(dispatch, kind, name);
		if (recordId) {
			record[keyFieldOf(config)] = recordId;
		}
		return dispatch.saveEntityRecord(kind, name, record, options);
	};
