import { Button, type ButtonProps } from '@veltrane/components';
import { useDispatch, useSelect } from '@veltrane/data/react';
import { __, isRTL } from '@veltrane/i18n';
import { redo as redoIcon, undo as undoIcon } from '@veltrane/icons';
import { displayShortcut, isAppleOS } from '@veltrane/keycodes';
import type { ReactNode } from 'react';
import { store as editorStore } from '../store';

/** A button that undoes the last change. */
export function EditorHistoryUndo(props: ButtonProps): ReactNode {
	const hasUndo = useSelect((select) => select(editorStore).hasEditorUndo(), []);
	const { undo } = useDispatch(editorStore);
	return (
		<Button
			{...props}
			icon={isRTL() ? redoIcon : undoIcon}
			label={__('Undo')}
			shortcut={displayShortcut.primary('z')}
			aria-disabled={!hasUndo}
			onClick={hasUndo ? () => undo() : undefined}
		/>
	);
}

/** A button that redoes the change that was undone last. */
export function EditorHistoryRedo(props: ButtonProps): ReactNode {
	const hasRedo = useSelect((select) => select(editorStore).hasEditorRedo(), []);
	const { redo } = useDispatch(editorStore);
	return (
		<Button
			{...props}
			icon={isRTL() ? undoIcon : redoIcon}
			label={__('Redo')}
			shortcut={isAppleOS() ? displayShortcut.primaryShift('z') : displayShortcut.primary('y')}
			aria-disabled={!hasRedo}
			onClick={hasRedo ? () => redo() : undefined}
		/>
	);
}
