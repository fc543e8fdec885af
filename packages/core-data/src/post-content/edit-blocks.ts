import { type Block, __unstableSerializeAndClean } from '@veltrane/blocks';
import type { EditOptions } from '../actions/edit';
import type { Thunk } from '../actions/thunk';
import type { EntityRecord, RecordKey } from '../entities/types';
import { updateFootnotesFromMeta } from '../footnotes/footnotes';

export interface BlocksEditOptions extends EditOptions {
	/** The selection in these blocks. Undo restores it together with them. */
	selection?: unknown;
}

/**
 * Returns the text of a record whose blocks are being edited. An edited record contains this function instead
 * of its text, so that the text is only written when it is needed.
 */
export const writeContent = ({ blocks = [] }: EntityRecord): string =>
	__unstableSerializeAndClean(blocks);

const editBlocks =
	(isStep: boolean) =>
	(
		kind: string,
		name: string,
		key: RecordKey,
		blocks: Block[],
		{ selection, ...options }: BlocksEditOptions = {},
	): Thunk =>
	({ select, dispatch }) => {
		if (isStep && blocks === select.getEntityBlocks(kind, name, key)) {
			dispatch.__unstableCreateUndoLevel();
			return;
		}
		const { meta } = select.getEditedEntityRecord(kind, name, key) || ({} as EntityRecord);
		const edits = {
			selection,
			// The text is set with every edit: after a save, the record has the text that was sent, and undo
			// has to restore each text together with its own blocks.
			content: writeContent,
			...updateFootnotesFromMeta(blocks, meta),
		};
		dispatch.editEntityRecord(kind, name, key, edits, { isCached: !isStep, ...options });
	};

/** Gives a record new blocks as a part of a longer change, such as typing. */
export const inputEntityBlocks = editBlocks(false);

/**
 * Gives a record new blocks as an undo step of its own. If the record has exactly these blocks already, only
 * closes the latest step.
 */
export const changeEntityBlocks = editBlocks(true);
