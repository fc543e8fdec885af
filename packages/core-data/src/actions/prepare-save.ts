import { type Access, hasReaders, lacksPassword } from '../entities/has-readers';
import type { EntityRecord, RecordKey } from '../entities/types';
import { writeContent } from '../post-content/edit-blocks';
import { getDate } from '../site-time';
import type { RemoteChanges } from '../state/remote-changes';
import { omitKeys } from '../state/same-or-changed';
import type { Thunk } from './thunk';

/** Whether the record is to be scheduled, but has no date in the future. The site would publish it at once. */
const lacksDate = ({ status, date }: Access): boolean =>
	status === 'future' && !(getDate(date ?? '') > new Date());

export interface PreparedSave {
	/**
	 * Returns the edits that the save sends. It is called when the save's turn comes, so the edits include
	 * what was written while the save waited. But the fields that say who can read the record are left for
	 * another save if they were changed after the request for this one, or if a schedule lacks its date.
	 */
	getEdits: () => EntityRecord;
	/** Whether the user wants to schedule the record, but hasn't chosen a date in the future yet. */
	isHalfScheduled: boolean;
	/** Whether the record, as the user saw it when requesting the save, has no readers. */
	isForDraft: boolean;
	/**
	 * The record's remote changes when the save was requested. `isKnownToUser` says which of them the user
	 * had been told of.
	 */
	remoteChanges: RemoteChanges;
}

/** Prepares a save of a record's edits, and notes what the user saw when requesting it. */
export const prepareSave =
	(kind: string, name: string, recordId: RecordKey | undefined): Thunk<PreparedSave> =>
	({ select }) => {
		const record = [kind, name, recordId] as const;
		const fields = select.getEntityConfig(kind, name)?.accessFields ?? [];
		const look = () => {
			const shown: EntityRecord = select.getEditedEntityRecord(...record) || {};
			// The blocks that a new post gets from a template don't count as an edit of its content. But the
			// site doesn't have them yet, so the content is sent too.
			const isFilled =
				shown.blocks && select.getRawEntityRecord(...record)?.status === 'auto-draft';
			const edits = {
				...(isFilled && { content: writeContent }),
				...select.getEntityRecordNonTransientEdits(...record),
			};
			return { shown, edits: lacksPassword(shown) ? omitKeys(edits, ['password']) : edits };
		};
		const asked = look();
		const isHalfScheduled =
			lacksDate(asked.shown) && ('status' in asked.edits || 'date' in asked.edits);
		const getEdits = () => {
			const { shown, edits } = look();
			const isAsAsked = fields.every(
				(field) => shown[field] === asked.shown[field] || !(field in edits || field in asked.edits),
			);
			if (isAsAsked && !isHalfScheduled) {
				return edits;
			}
			const stored: Access | undefined = select.getRawEntityRecord(...record);
			const { password }: Access = edits;
			// If the post stays public, its new password is sent together with the texts. Without the
			// password, everybody could read what was written for those who know it.
			const isClosing = stored?.status === 'publish' && Boolean(password);
			return omitKeys(edits, isClosing ? fields.filter((field) => field !== 'password') : fields);
		};
		const known = (isHalfScheduled && select.getRawEntityRecord(...record)) || asked.shown;
		const remoteChanges = select.getRemoteChanges(...record);
		const isNewlyPublished = remoteChanges.status?.isKnownToUser === false;
		return {
			getEdits,
			isHalfScheduled,
			isForDraft: isNewlyPublished || (Boolean(known.status) && !hasReaders(known)),
			remoteChanges,
		};
	};
