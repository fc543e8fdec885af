import { type Block, __unstableSerializeAndClean } from '@veltrane/blocks';
import type { EditOptions } from '../actions/edit';
import type { Thunk } from '../actions/thunk';
import type { EntityRecord, RecordKey } from '../entities/types';
import { updateFootnotesFromMeta } from '../footnotes/footnotes';

export interface BlocksEditOptions extends EditOptions {
	/** What is selected in these blocks; undo brings it back with them. */
	selection?: unknown;
}

/** A record's text while its blocks are edited: written when somebody asks for it. */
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
			// Each time: a save leaves the text as it was sent, and undo has to leave it with its own blocks.
			content: writeContent,
			...updateFootnotesFromMeta(blocks, meta),
		};
		dispatch.editEntityRecord(kind, name, key, edits, { isCached: !isStep, ...options });
	};

/** Gives a record new blocks that more may follow, as while somebody types. */
export const inputEntityBlocks = editBlocks(false);

/** Gives a record new blocks as a step for undo; the blocks that it has close the step before. */
export const changeEntityBlocks = editBlocks(true);
