import { type BlockSelection, store as blockEditorStore } from '@veltrane/block-editor/store';
import type { EditOptions, EntityRecord } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';

/** Has the post's record know what is selected now, so that undo and redo lead back there. */
export function noteSelection(
	registry: Registry,
	editPost: (edits: EntityRecord, options: EditOptions) => unknown,
): BlockSelection {
	const { getSelectionStart, getSelectionEnd } = registry.select(blockEditorStore);
	const selection = { selectionStart: getSelectionStart(), selectionEnd: getSelectionEnd() };
	// Where nothing is selected any more, they lead back to where somebody wrote last.
	if (Object.keys(selection.selectionStart).length > 0) {
		editPost({ selection }, { undoIgnore: true });
	}
	return selection;
}
