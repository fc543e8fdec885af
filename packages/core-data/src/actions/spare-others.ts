import { __ } from '@veltrane/i18n';
import { type Access, hasReaders, lacksPassword } from '../entities/has-readers';
import type { EntityConfig, EntityRecord, RecordKey } from '../entities/types';
import { type RemoteChanges, TEXTS } from '../state/remote-changes';
import { omitKeys } from '../state/same-or-changed';
import { isShared } from '../sync/shared-records';
import { mayHaveChanged, readStored } from './stored';
import type { Args } from './thunk';

/**
 * The error of a save that would replace remote changes which the user didn't know of. The error tells the
 * user about them. If the user had requested this save, the next one replaces the changes.
 */
export class RemoteChangeError extends Error {}

/**
 * Throws if the save would show the record to people who aren't meant to read it yet: because the user still
 * takes it for a draft, or hasn't typed its password.
 */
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

/** Whether the site may write an autosave into the record itself, as it does with the user's own drafts. */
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
	/** The record's remote changes when the user requested the save. */
	readonly changesAtRequest: RemoteChanges;
	readonly wanted: EntityRecord;
	/** The names of those `wanted` fields that were edited here. */
	readonly edited: readonly string[];
	readonly keepsBlocks?: () => boolean;
}

/** Returns the fields in which the save could replace a remote change. */
async function findExposed(
	store: Args,
	config: EntityConfig,
	recordId: RecordKey,
	{ isAutosave, sparesOthers, wanted, edited }: AskedSave,
): Promise<readonly string[]> {
	if (!sparesOthers) {
		return [];
	}
	// The texts of a shared record are in no danger, as the changes of other editors are merged into them.
	const texts = isShared(config) ? [] : TEXTS.filter((field) => edited.includes(field));
	if (isAutosave) {
		// An autosave that is stored beside the record replaces nothing.
		return texts.length > 0 && (await mayTakeAutosave(store, config, recordId)) ? texts : [];
	}
	const mayClose = edited.includes('status') && wanted.status !== 'publish';
	return mayClose ? [...texts, 'status'] : texts;
}

/**
 * Throws if the save would replace remote changes that the user didn't know of when requesting it, or any at
 * all if it is an autosave. The error tells the user. After the error of a save that the user requested, the
 * changes count as known. After that of an autosave they don't, as the user may press "Save" or "Publish"
 * before noticing the message.
 */
function refuseUnknownChanges(
	{ select, dispatch }: Args,
	{ kind, name }: EntityConfig,
	recordId: RecordKey,
	{ isAutosave, isForDraft, changesAtRequest }: AskedSave,
	exposed: readonly string[],
): void {
	const changes = select.getRemoteChanges(kind, name, recordId);
	const stored = select.getRawEntityRecord(kind, name, recordId) ?? {};
	const replaced = exposed.filter((field) => {
		const isMeant =
			!isAutosave && changes[field]?.isKnownToUser && changes[field] === changesAtRequest[field];
		return changes[field]?.hasNewWords && !isMeant;
	});
	if (replaced.length === 0) {
		return;
	}
	if (!isAutosave) {
		dispatch.markRemoteChanges(kind, name, recordId, true);
	}
	if (replaced.includes('status')) {
		throw new RemoteChangeError(
			__(
				'This was published elsewhere. Reload to see that, or save again to replace it and take it from its readers.',
			),
		);
	}
	throw new RemoteChangeError(
		isForDraft && hasReaders(stored)
			? __(
					'This was changed and published elsewhere. Reload to see that, or save again to replace it for its readers.',
				)
			: __('This was changed elsewhere. Reload to see that, or save again to replace it.'),
	);
}

/**
 * Finds out before a save whether the record was changed elsewhere, or by an earlier save that got no answer.
 * Resolves to the fields that this save should send. Rejects if the user first has to be told what the save
 * would replace.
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
		refuseUnknownChanges(store, config, recordId, asked, exposed);
	}
	const isAsking = exposed.length > 0 || (asked.isForDraft && !asked.isAutosave);
	if (!isInDoubt && !(isAsking && (await mayHaveChanged(config, recordId, before)))) {
		return asked.wanted;
	}
	await readStored(store, config, recordId, asked.keepsBlocks);
	refuseUnknownChanges(store, config, recordId, asked, exposed);
	// If the user has undone the edit of a field meanwhile, the page shows the field's new value from the
	// server. Such a field isn't sent, or the save would replace the new value.
	const now = select.getRawEntityRecord(...record) ?? {};
	const edits = select.getEntityRecordEdits(...record) ?? {};
	const isSeen = (field: string) => !(field in edits) && now[field] !== before[field];
	return omitKeys(asked.wanted, exposed.filter(isSeen));
}
