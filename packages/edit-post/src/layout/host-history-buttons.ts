import { announceSelectedBlock } from '@veltrane/block-editor';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { store as editorStore } from '@veltrane/editor';
import {
	subscribeOnRedoPressed,
	subscribeOnUndoPressed,
	toggleRedoButton,
	toggleUndoButton,
} from '@veltrane/host';
import { useEffect } from 'react';

/**
 * Lets the host's own buttons undo and redo changes, and tells the host when to enable them. While the post
 * is shown as HTML, both are disabled. This is a component that renders nothing, so that a change of its
 * state renders no other view.
 */
export function HostHistoryButtons({ isVisual }: { isVisual: boolean }): null {
	const { hasUndo, hasRedo } = useSelect(
		(select) => {
			const { hasEditorUndo, hasEditorRedo } = select(editorStore);
			return { hasUndo: isVisual && hasEditorUndo(), hasRedo: isVisual && hasEditorRedo() };
		},
		[isVisual],
	);
	const registry = useRegistry();
	useEffect(() => {
		if (!isVisual) return;
		const { undo, redo } = registry.dispatch(editorStore);
		const announced = (change: () => void) => () => {
			change();
			announceSelectedBlock(registry);
		};
		const subscriptions = [
			subscribeOnUndoPressed(announced(undo)),
			subscribeOnRedoPressed(announced(redo)),
		];
		return () => subscriptions.forEach((subscription) => subscription.remove());
	}, [registry, isVisual]);
	useEffect(() => toggleUndoButton(!hasUndo), [hasUndo]);
	useEffect(() => toggleRedoButton(!hasRedo), [hasRedo]);
	return null;
}
