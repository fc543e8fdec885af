import { type Access, hasReaders, lacksPassword } from '../entities/has-readers';
import type { EntityRecord, RecordKey } from '../entities/types';
import { writeContent } from '../post-content/edit-blocks';
import { getDate } from '../site-time';
import type { News } from '../state/news';
import { omitKeys } from '../state/same-or-changed';
import type { Thunk } from './thunk';

/** Without a date that is still to come, the site would publish at once what somebody is about to schedule. */
const lacksDate = ({ status, date }: Access): boolean =>
	status === 'future' && !(getDate(date ?? '') > new Date());

export interface PreparedSave {
	/**
	 * What the save sends, once its turn has come: all that was edited until then, but who reads the record only
	 * as it stood when somebody asked. What is chosen later, or by half, waits for another save.
	 */
	getEdits: () => EntityRecord;
	/** Whether a schedule waits for a date that is still to come. */
	isHalfScheduled: boolean;
	/** Whether nobody was to read the record, as far as whoever asked could see. */
	isForDraft: boolean;
	/** The changes elsewhere that whoever asked had been told of, or not. */
	news: News;
}

/** Asks for a save of a record's edits. */
export const prepareSave =
	(kind: string, name: string, recordId: RecordKey | undefined): Thunk<PreparedSave> =>
	({ select }) => {
		const record = [kind, name, recordId] as const;
		const fields = select.getEntityConfig(kind, name)?.accessFields ?? [];
		const look = () => {
			const shown: EntityRecord = select.getEditedEntityRecord(...record) || {};
			// Blocks that a template gave a new post are no edit of its text, but the site has yet to hear of them.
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
			// Where everybody reads on, what is written behind a new password can't go out without it.
			const isClosing = stored?.status === 'publish' && Boolean(password);
			return omitKeys(edits, isClosing ? fields.filter((field) => field !== 'password') : fields);
		};
		const known = (isHalfScheduled && select.getRawEntityRecord(...record)) || asked.shown;
		return {
			getEdits,
			isHalfScheduled,
			isForDraft: Boolean(known.status) && !hasReaders(known),
			news: select.getNews(...record),
		};
	};
