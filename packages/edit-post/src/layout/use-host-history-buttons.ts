import { useDispatch, useSelect } from '@veltrane/data/react';
import { store as editorStore } from '@veltrane/editor';
import {
	subscribeOnRedoPressed,
	subscribeOnUndoPressed,
	toggleRedoButton,
	toggleUndoButton,
} from '@veltrane/host';
import { useEffect } from 'react';

/** Lets the host's own buttons undo and redo, and tells the host when there is something to. */
export function useHostHistoryButtons(): void {
	const { hasUndo, hasRedo } = useSelect((select) => {
		const { hasEditorUndo, hasEditorRedo } = select(editorStore);
		return { hasUndo: hasEditorUndo(), hasRedo: hasEditorRedo() };
	}, []);
	const { undo, redo } = useDispatch(editorStore);
	useEffect(() => {
		const subscriptions = [
			subscribeOnUndoPressed(() => undo()),
			subscribeOnRedoPressed(() => redo()),
		];
		return () => subscriptions.forEach((subscription) => subscription.remove());
	}, [undo, redo]);
	useEffect(() => toggleUndoButton(!hasUndo), [hasUndo]);
	useEffect(() => toggleRedoButton(!hasRedo), [hasRedo]);
}
