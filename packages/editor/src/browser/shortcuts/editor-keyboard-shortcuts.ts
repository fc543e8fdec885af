import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { type PrivateSelect as CoreSelect, store as coreStore } from '@veltrane/core-data';
import type { Registry } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { store as interfaceStore } from '@veltrane/interface';
import { useShortcut } from '@veltrane/keyboard-shortcuts/browser';
import { store as noticesStore } from '@veltrane/notices';
import { useEffect, useState } from 'react';
import { unlock } from '../../lock-unlock';
import { getNotificationArgumentsForEmptyPost } from '../../store/save-notices';
import { type PrivateSelect, store as editorStore } from '../store';

const DOCUMENT_AREA = 'edit-post/document';
const BLOCK_AREA = 'edit-post/block';

/** Whether the event comes from a dialog, from which shortcuts must not change the post. */
const isInDialog = ({ target }: Event): boolean =>
	target instanceof Element && Boolean(target.closest('.components-modal__screen-overlay'));

const isField = (target: EventTarget | null) =>
	target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement;

/**
 * Returns a function that tells whether the keys for undo and redo must leave the post alone. They must in a
 * dialog, and in a field whose text isn't part of the post, such as a search. Typing into such a field adds
 * no undo step, by which the field is recognised.
 */
function useIsForField(registry: Registry): (event: Event) => boolean {
	const [own] = useState(() => new WeakSet<EventTarget>());
	useEffect(() => {
		const { getUndoManager } = unlock<CoreSelect>(registry.select(coreStore));
		let before = getUndoManager().getLast();
		const begin = () => void (before = getUndoManager().getLast());
		function end({ target }: Event): void {
			if (!isField(target)) return;
			if (getUndoManager().getLast() === before) own.add(target);
			else own.delete(target);
		}
		document.addEventListener('input', begin, true);
		document.addEventListener('input', end);
		return () => {
			document.removeEventListener('input', begin, true);
			document.removeEventListener('input', end);
		};
	}, [registry, own]);
	return (event) => isInDialog(event) || own.has(event.target!);
}

/** Whether the user can edit the post both as blocks and as HTML. */
export const useHasBothModes = (): boolean =>
	useSelect((select) => {
		const { richEditingEnabled, codeEditingEnabled } = select(editorStore).getEditorSettings();
		return Boolean(richEditingEnabled && codeEditingEnabled);
	}, []);

/** Handles the editor's own shortcuts. `EditorKeyboardShortcutsRegister` assigns their keys. */
export function EditorKeyboardShortcuts(): null {
	const registry = useRegistry();
	const select = unlock<PrivateSelect>(registry.select(editorStore));
	const editor = registry.dispatch(editorStore);
	const notices = registry.dispatch(noticesStore);
	const hasBothModes = useHasBothModes();
	const isForField = useIsForField(registry);

	useShortcut(
		'core/editor/toggle-mode',
		() => editor.switchEditorMode(select.getEditorMode() === 'visual' ? 'text' : 'visual'),
		{ isDisabled: !hasBothModes },
	);
	useShortcut('core/editor/toggle-distraction-free', () => editor.toggleDistractionFree());
	useShortcut('core/editor/undo', (event) => {
		if (isForField(event)) return;
		editor.undo();
		event.preventDefault();
	});
	useShortcut('core/editor/redo', (event) => {
		if (isForField(event)) return;
		editor.redo();
		event.preventDefault();
	});
	useShortcut('core/editor/save', (event) => {
		event.preventDefault();
		const hasPendingWork = select.getPendingWork().length > 0;
		// While a save is running, the post may equal the site's version and yet differ from it once the save
		// has ended.
		const mayDiffer = select.isEditedPostDirty() || select.isSavingPost() || hasPendingWork;
		if (select.isPostSavingLocked() || !mayDiffer) return;
		if (select.isSavingPost() || select.isEditedPostSaveable()) {
			void editor.savePost();
		} else if (select.getCurrentPost().id && !hasPendingWork) {
			// The save button is disabled for an empty post. A shortcut can't show that, so a notice says it.
			notices.createErrorNotice(...getNotificationArgumentsForEmptyPost());
		}
	});
	useShortcut('core/editor/toggle-list-view', (event) => {
		// An open list view handles the shortcut itself. If it has just closed for this event, the default is
		// prevented.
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
