import { type BlockSelection, store as blockEditorStore } from '@veltrane/block-editor/store';
import type { EditOptions, EntityRecord } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';

/** Stores the present selection in the post's record, so that undo and redo restore it. */
export function noteSelection(
	registry: Registry,
	editPost: (edits: EntityRecord, options: EditOptions) => unknown,
): BlockSelection {
	const { getSelectionStart, getSelectionEnd } = registry.select(blockEditorStore);
	const selection = { selectionStart: getSelectionStart(), selectionEnd: getSelectionEnd() };
	// If nothing is selected, the record keeps the last selection, so that undo and redo lead back to where
	// the user wrote last.
	if (Object.keys(selection.selectionStart).length > 0) {
		editPost({ selection }, { undoIgnore: true });
	}
	return selection;
}
