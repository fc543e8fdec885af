import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { store as interfaceStore } from '@veltrane/interface';
import { useShortcut } from '@veltrane/keyboard-shortcuts/browser';
import { hasPendingWork } from '../../store/pending-work';
import { store as editorStore } from '../store';

const DOCUMENT_AREA = 'edit-post/document';
const BLOCK_AREA = 'edit-post/block';

/** In a dialog, these keys undo what was typed there: the post behind it is out of reach. */
const isInDialog = ({ target }: KeyboardEvent): boolean =>
	target instanceof Element && Boolean(target.closest('.components-modal__screen-overlay'));

/** Whether the post can be written as blocks and as HTML. */
export const useHasBothModes = (): boolean =>
	useSelect((select) => {
		const { richEditingEnabled, codeEditingEnabled } = select(editorStore).getEditorSettings();
		return Boolean(richEditingEnabled && codeEditingEnabled);
	}, []);

/** Does what the editor's own shortcuts stand for, once somebody has given them keys. */
export function EditorKeyboardShortcuts(): null {
	const registry = useRegistry();
	const select = registry.select(editorStore);
	const editor = registry.dispatch(editorStore);
	const hasBothModes = useHasBothModes();

	useShortcut(
		'core/editor/toggle-mode',
		() => editor.switchEditorMode(select.getEditorMode() === 'visual' ? 'text' : 'visual'),
		{ isDisabled: !hasBothModes },
	);
	useShortcut('core/editor/toggle-distraction-free', () => editor.toggleDistractionFree());
	useShortcut('core/editor/undo', (event) => {
		if (isInDialog(event)) return;
		editor.undo();
		event.preventDefault();
	});
	useShortcut('core/editor/redo', (event) => {
		if (isInDialog(event)) return;
		editor.redo();
		event.preventDefault();
	});
	useShortcut('core/editor/save', (event) => {
		event.preventDefault();
		// What equals the site's post now may differ from what a save on its way makes of that.
		const mayDiffer =
			select.isEditedPostDirty() || select.isSavingPost() || hasPendingWork(registry);
		if (!select.isPostSavingLocked() && mayDiffer) {
			void editor.savePost();
		}
	});
	useShortcut('core/editor/toggle-list-view', (event) => {
		// An open list view answers these keys itself, and may just have closed.
		if (!event.defaultPrevented && !select.isListViewOpened()) {
			event.preventDefault();
			editor.setIsListViewOpened(true);
		}
	});
	useShortcut('core/editor/toggle-sidebar', (event) => {
		event.preventDefault();
		const { enableComplementaryArea, disableComplementaryArea } = registry.dispatch(interfaceStore);
		const area = registry.select(interfaceStore).getActiveComplementaryArea('core');
		if (area === DOCUMENT_AREA || area === BLOCK_AREA) {
			disableComplementaryArea('core');
		} else {
			const hasBlock = registry.select(blockEditorStore).getBlockSelectionStart();
			enableComplementaryArea('core', hasBlock ? BLOCK_AREA : DOCUMENT_AREA);
		}
	});
	return null;
}
