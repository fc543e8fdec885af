import { dequal } from 'dequal/lite';
import type { Access } from '../entities/has-readers';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { getNestedValue, pickFields, setNestedValue } from '../queried-data/fields';
import { asSent } from '../queried-data/receive';
import { request } from '@veltrane/fetch';
import type { Action } from '../state/actions';
import { type News, TEXTS } from '../state/news';
import { omitKeys } from '../state/same-or-changed';
import { canBeShared, catchUp, shareSave } from '../sync/shared-records';
import { isSyncOn } from '../sync/switches';
import { loadEntityConfig } from './load-entities';
import { keepFromReaders, mayTakeAutosave, spareOthers } from './spare-others';
import { keyFieldOf, readSaved, readStored, takeOver } from './stored';
import type { Args, Thunk } from './thunk';
import { type RequestOptions, attempt, inTurn, routeOf } from './write';

export interface SaveOptions extends RequestOptions {
	/** Keep the edits as a version beside the record, which stays as it is. */
	isAutosave?: boolean;
	/** Nobody was to read it: if the record has readers by then, they get nothing of this. */
	isForDraft?: boolean;
	/**
	 * Replaces nothing that was changed elsewhere and isn't seen here, and fails instead. Once somebody was told, the
	 * next press replaces it, and no autosave does.
	 */
	sparesOthers?: boolean;
	/** The changes elsewhere that somebody had been told of when asking for the save; those told by now, if absent. */
	news?: News;
}

interface EditedSaveOptions extends SaveOptions {
	/** Work whose result goes along, such as a term that is being created. */
	after?: Promise<unknown>;
}

/**
 * Sends a record's fields to the server and takes over its answer. Edits that this settles are done with;
 * what is edited in the meantime stays.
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
			news,
			__unstableFetch = request,
			throwOnError = false,
		}: SaveOptions = {},
	): Thunk<Promise<EntityRecord | undefined>> =>
	async (store) => {
		const { dispatch, select } = store;
		// Kinds that have yet to be loaded go by the usual key.
		const recordId: RecordKey | undefined = record[keyFieldOf(select.getEntityConfig(kind, name))];
		const save = { kind, name, recordId, isAutosave };
		// Before it waits for anything: undo can have taken back by then what the functions read.
		const wanted = resolveValues(store, save, record);
		const edits = select.getEntityRecordEdits(kind, name, recordId) ?? {};
		const edited = Object.keys(wanted).filter((field) => field in edits);
		const leftAlone = isAutosave ? findLeftAlone(store, save, omitKeys(wanted, edited)) : [];
		const told = news ?? select.getNews(kind, name, recordId);
		const config = await loadEntityConfig(dispatch, kind, name);
		if (!config || config.__experimentalNoFetch) {
			return undefined;
		}
		const send: Send = isAutosave ? sendAutosave : sendRecord;
		return inTurn(dispatch, [kind, name, recordId], () =>
			attempt(
				async () => {
					const asked = { isAutosave, isForDraft, sparesOthers, told, wanted, edited };
					const values =
						// Where a caller sends it another way, the usual one may lead nowhere.
						recordId && config.accessFields && __unstableFetch === request
							? await spareOthers(store, config, recordId, asked)
							: wanted;
					const { password }: Access = select.getEntityRecordEdits(kind, name, recordId) ?? {};
					// To ask for a record that isn't there yet would fetch it.
					if (!isAutosave && (isForDraft || password === true)) {
						const stored = select.getRawEntityRecord(kind, name, recordId);
						keepFromReaders({ ...stored, password, ...values }, isForDraft);
					}
					if (isAutosave && Object.keys(values).length === 1) {
						// There was nothing to keep, and only that to hear.
						return select.getRawEntityRecord(kind, name, recordId)!;
					}
					dispatch<Action>({ type: 'SAVE_ENTITY_RECORD_START', ...save, record: values });
					keepNewer(store, save, edited, values);
					return sendAmongOthers(store, config, save, Object.keys(values), (theirs) =>
						send(store, config, { recordId, values, leftAlone }, theirs, __unstableFetch),
					);
				},
				(error) => dispatch<Action>({ type: 'SAVE_ENTITY_RECORD_FINISH', ...save, error }),
				throwOnError,
			),
		);
	};

/** Those of an autosave's fields that are as the server told last: it brings all texts, also without edits. */
function findLeftAlone(
	{ select }: Args,
	{ kind, name, recordId }: { kind: string; name: string; recordId?: RecordKey },
	fields: EntityRecord,
): string[] {
	const stored = select.getRawEntityRecord(kind, name, recordId) ?? {};
	return Object.keys(fields).filter((field) => dequal(fields[field], stored[field]));
}

/** The fields with the results of those that are functions; what is edited then holds the results too. */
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
 * Holds on to what somebody went back to while the save waited: the one before it may have settled that, but
 * this one sends something else.
 */
function keepNewer(
	{ select, dispatch }: Args,
	{ kind, name, recordId }: { kind: string; name: string; recordId?: RecordKey },
	edited: readonly string[],
	values: EntityRecord,
): void {
	// To ask for a record that nobody has edited would fetch it.
	const now = edited.length > 0 ? select.getEditedEntityRecord(kind, name, recordId) || {} : {};
	// A function is never settled: nothing that a server has equals it.
	const newer = edited.filter(
		(field) => typeof now[field] !== 'function' && !dequal(now[field], values[field]),
	);
	if (newer.length > 0) {
		const edits = Object.fromEntries(newer.map((field) => [field, now[field]]));
		dispatch.editEntityRecord(kind, name, recordId, edits, { undoIgnore: true });
	}
}

/**
 * The answer with the texts as they were sent. Sites trim them, and more: somebody may be about to write on
 * behind a blank, or where the site has left something out.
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

/** A value as sites keep it: they trim texts, and have a post's terms in an order of their own. */
function asKept(value: unknown): unknown {
	if (Array.isArray(value)) return value.map((item) => JSON.stringify(item)).sort();
	return typeof value === 'string' ? value.trim() : value;
}

const isKept = (record: EntityRecord, sent: EntityRecord, field: string): boolean =>
	dequal(asKept(record[field]?.raw ?? record[field]), asKept(sent[field]));

/** Whether a record has all that was to be saved, however a site keeps that. */
export const isAllKept = (record: EntityRecord, sent: EntityRecord): boolean =>
	Object.keys(sent).every((field) => isKept(record, sent, field));

/**
 * Whether a record is what was sent, of which no answer told: only that has got lost. A new status alone shows
 * it, whatever a site makes of the texts.
 */
function hasTaken(record: EntityRecord, sent: EntityRecord, before: EntityRecord = {}): boolean {
	const isStatusNew = 'status' in sent && sent.status !== before.status;
	const fields = isStatusNew ? ['status'] : Object.keys(sent);
	return fields.every((field) => isKept(record, sent, field));
}

interface Sent {
	readonly answer: EntityRecord;
	/** What the record has of it, and the fields that were sent; nothing where the site keeps it beside the record. */
	readonly written?: EntityRecord;
	readonly fields?: readonly string[];
}

interface Wanted {
	readonly recordId?: RecordKey;
	readonly values: EntityRecord;
	/** Those among the values that nobody has edited here: elsewhere, somebody may have. */
	readonly leftAlone: readonly string[];
}

type Send = (
	store: Args,
	config: EntityConfig,
	wanted: Wanted,
	/** The texts that others write too, as everybody has them. */
	theirs: EntityRecord,
	request: NonNullable<RequestOptions['__unstableFetch']>,
) => Promise<Sent>;

/** What others have written and saved goes along, and they learn what was saved from here. */
async function sendAmongOthers(
	store: Args,
	config: EntityConfig,
	{ recordId, isAutosave }: { recordId?: RecordKey; isAutosave: boolean },
	edited: readonly string[],
	send: (theirs: EntityRecord) => Promise<Sent>,
): Promise<EntityRecord> {
	const isShared =
		recordId &&
		isSyncOn() &&
		canBeShared(config) &&
		(!isAutosave || (await mayTakeAutosave(store, config, recordId)));
	const theirs = isShared ? await catchUp(config, recordId, edited) : {};
	const { answer, written, fields = [] } = await send(theirs);
	if (isShared && written) {
		const unsaved = store.select.getEntityRecordEdits(config.kind, config.name, recordId) ?? {};
		const settled = fields.filter((field) => !(field in unsaved));
		// Sites change some texts.
		const texts = fields.map((field) => [field, answer[field]?.raw]);
		const stored = Object.fromEntries(texts.filter(([, text]) => typeof text === 'string'));
		// A record that nobody follows isn't shared.
		shareSave(config, recordId, written, settled, stored).catch(() => {});
	}
	return answer;
}

const withTheirs = (data: EntityRecord, theirs: EntityRecord): EntityRecord => ({
	...data,
	...Object.fromEntries(Object.entries(theirs).filter(([field]) => field in data)),
});

const sendRecord: Send = async (store, config, { recordId, values }, theirs, request) => {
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
			const stored = recordId && (await readStored(store, config, recordId).catch(() => undefined));
			if (!stored || !hasTaken(stored, sent, persisted)) throw error;
			// The status may have come by another save, and the rest not at all: that is still to be saved.
			missing = Object.keys(sent).filter((field) => !isKept(stored, sent, field));
			return stored;
		});
	const written = withSentTexts(answer, omitKeys(sent, missing));
	takeOver(store, config, recordId, written, omitKeys(values, missing));
	return { answer, written, fields: Object.keys(data) };
};

const AUTOSAVED = [...TEXTS, 'meta'];
/** A draft without a date of its own has that of its last change. */
const TIMES = ['modified', 'modified_gmt', 'date', 'date_gmt'];

const sendAutosave: Send = async (store, config, wanted, theirs, request) => {
	const { recordId, values, leftAlone } = wanted;
	const { select, resolveSelect, dispatch } = store;
	const { kind, name } = config;
	const persisted = recordId ? select.getRawEntityRecord(kind, name, recordId) : undefined;
	if (!persisted) {
		throw new Error('A record that was never received can’t be autosaved.');
	}
	const { type, id } = persisted;
	// As the server has it: a site that takes the field would publish what nobody has asked it to.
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
	// A version beside the record needs all texts, also of a draft that was published elsewhere meanwhile.
	if (!sent || sent.answer.id !== id) {
		// What is written now is kept also where an earlier autosave can't be had.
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
	// The server wrote the record itself.
	const now = select.getEditedEntityRecord(kind, name, recordId) || {};
	// One function may write what was sent, and what was typed since.
	const settled = TEXTS.filter((field) => {
		const text = now[field];
		return (typeof text === 'function' ? text(now) : text) === own[field];
	});
	const written = findWritten(persisted, { ...data, ...withSentTexts(answer, data) });
	const record = { ...persisted, ...written };
	takeOver(store, config, recordId, record, pickFields(now, settled));
	return { answer, written, fields: TEXTS.filter((field) => field in data) };
};

/** What a record has of an autosave that went into it: its texts and times are new, everything else stays. */
function findWritten(persisted: EntityRecord, saved: EntityRecord): EntityRecord {
	const fields = [...TEXTS, ...TIMES].filter((field) => field in saved);
	const isNewDraft = persisted.status === 'auto-draft' && saved.status === 'draft';
	return {
		...Object.fromEntries(fields.map((field) => [field, saved[field]])),
		...(isNewDraft && { status: 'draft' }),
	};
}

/** Saves what was edited in a record. */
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
		const { getEdits, isForDraft, news } = dispatch.prepareSave(kind, name, recordId);
		if (after) {
			await after;
		}
		const config = await loadEntityConfig(dispatch, kind, name);
		if (!config) {
			return undefined;
		}
		const record = { [keyFieldOf(config)]: recordId, ...getEdits() };
		return dispatch.saveEntityRecord(kind, name, record, { ...options, isForDraft, news });
	};

/** Saves some of the edits alone: fields, or members inside them named by their path. */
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
