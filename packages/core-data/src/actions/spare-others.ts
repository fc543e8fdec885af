import { __ } from '@veltrane/i18n';
import { type Access, hasReaders, lacksPassword } from '../entities/has-readers';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import type { Action } from '../state/actions';
import { type News, TEXTS } from '../state/news';
import { omitKeys } from '../state/same-or-changed';
import { canBeShared } from '../sync/shared-records';
import { isSyncOn } from '../sync/switches';
import { mayHaveChanged, readStored } from './stored';
import type { Args } from './thunk';

/** Tells of changes from elsewhere that a save would replace. The next press does that all the same. */
export class NewsError extends Error {}

/** Throws where a record would reach readers before it is meant for them. */
export function keepFromReaders(record: Access, isForDraft: boolean): void {
	if (!hasReaders(record)) {
		return;
	}
	if (isForDraft) {
		throw new Error(__('This is published already. Save again to change it for its readers.'));
	}
	if (lacksPassword(record)) {
		throw new Error(__('Use a secure password'));
	}
}

/** Whether the site may write an autosave into the record itself, as it does with a draft of the user's own. */
export async function mayTakeAutosave(
	{ select, resolveSelect }: Args,
	{ kind, name }: EntityConfig,
	recordId: RecordKey,
): Promise<boolean> {
	const { status, author } = select.getRawEntityRecord(kind, name, recordId) ?? {};
	const user = await resolveSelect.getCurrentUser().catch(() => undefined);
	return ['auto-draft', 'draft'].includes(status) && (!author || !user || author === user.id);
}

export interface AskedSave {
	readonly isAutosave: boolean;
	readonly isForDraft: boolean;
	readonly sparesOthers: boolean;
	/** The news as it stood when somebody asked for the save. */
	readonly told: News;
	readonly wanted: EntityRecord;
	/** Those among the wanted fields that were edited here. */
	readonly edited: readonly string[];
}

/** The fields in which a save could replace what somebody has changed elsewhere. */
async function findExposed(
	store: Args,
	config: EntityConfig,
	recordId: RecordKey,
	{ isAutosave, sparesOthers, wanted, edited }: AskedSave,
): Promise<readonly string[]> {
	if (!sparesOthers) {
		return [];
	}
	// What others share with this page comes in by itself.
	const isShared = isSyncOn() && canBeShared(config);
	const texts = isShared ? [] : TEXTS.filter((field) => edited.includes(field));
	if (isAutosave) {
		// Beside the record it replaces nothing.
		return texts.length > 0 && (await mayTakeAutosave(store, config, recordId)) ? texts : [];
	}
	const mayClose = edited.includes('status') && wanted.status !== 'publish';
	return mayClose ? [...texts, 'status'] : texts;
}

/** Throws where a save would replace news of which nobody had been told as they asked for it. */
function tellFirst(
	{ select, dispatch }: Args,
	{ kind, name }: EntityConfig,
	recordId: RecordKey,
	{ isAutosave, isForDraft, told }: AskedSave,
	exposed: readonly string[],
): void {
	const news = select.getNews(kind, name, recordId);
	const stored = select.getRawEntityRecord(kind, name, recordId) ?? {};
	const replaced = exposed.filter((field) => {
		const isMeant = !isAutosave && news[field]?.isTold && news[field] === told[field];
		return field in news && !isMeant;
	});
	if (replaced.length === 0) {
		return;
	}
	dispatch<Action>({ type: 'TELL_NEWS', kind, name, recordId });
	if (replaced.includes('status')) {
		throw new NewsError(
			__(
				'This was published elsewhere. Reload to see that, or save again to replace it and take it from its readers.',
			),
		);
	}
	throw new NewsError(
		isForDraft && hasReaders(stored)
			? __(
					'This was changed and published elsewhere. Reload to see that, or save again to replace it for its readers.',
				)
			: __('This was changed elsewhere. Reload to see that, or save again to replace it.'),
	);
}

/**
 * Asks what became of a record: elsewhere, or by a save that got no answer. Resolves to what the save may send of
 * the wanted fields; fails where somebody is to be told first what it would replace.
 */
export async function spareOthers(
	store: Args,
	config: EntityConfig,
	recordId: RecordKey,
	asked: AskedSave,
): Promise<EntityRecord> {
	const { select } = store;
	const record = [config.kind, config.name, recordId] as const;
	const exposed = await findExposed(store, config, recordId, asked);
	const before = select.getRawEntityRecord(...record) ?? {};
	const isInDoubt = select.isRecordInDoubt(...record);
	if (!isInDoubt) {
		tellFirst(store, config, recordId, asked, exposed);
	}
	const isAsking = exposed.length > 0 || (asked.isForDraft && !asked.isAutosave);
	if (!isInDoubt && !(isAsking && (await mayHaveChanged(config, recordId, before)))) {
		return asked.wanted;
	}
	await readStored(store, config, recordId);
	tellFirst(store, config, recordId, asked, exposed);
	// Whoever has taken a text back meanwhile sees the new one by now.
	const now = select.getRawEntityRecord(...record) ?? {};
	const edits = select.getEntityRecordEdits(...record) ?? {};
	const isSeen = (field: string) => !(field in edits) && now[field] !== before[field];
	return omitKeys(asked.wanted, exposed.filter(isSeen));
}
