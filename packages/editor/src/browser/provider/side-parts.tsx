import { useSelect } from '@veltrane/data/react';
import { PatternsMenuItems } from '@veltrane/patterns/browser';
import { type ReactNode, useEffect, useRef } from 'react';
import { NAVIGATION_POST_TYPE } from '../../store/constants';
import { EditorKeyboardShortcuts } from '../shortcuts/editor-keyboard-shortcuts';
import { KeyboardShortcutHelpModal } from '../shortcuts/help-modal';
import { store } from '../store';
import { useEditorActions } from '../workspace/basics/use-editor';
import { BlockDeletionWarnings } from './dialogs/block-deletion-warnings';
import { PatternDuplicateHost, PatternRenameHost } from './dialogs/pattern-hosts';
import { StartPagePatternChooser, StartTemplatePatternChooser } from './dialogs/start-choosers';
import { NavigationEditingMode, TemplateLockedEditingModes } from './editing-modes';

/**
 * Removes the notices about a failed save once the post has no unsaved edits. This also happens when somebody
 * else has saved the same text.
 */
function FailedSave(): null {
	const { forgetFailedSave } = useEditorActions();
	const isDirty = useSelect((select) => select(store).isEditedPostDirty(), []);
	const post = useSelect((select) => select(store).getCurrentPost(), []);
	const followed = useRef(post.id);
	useEffect(() => {
		// When another post is opened, the notices about the previous one are still true.
		if (!isDirty && followed.current === post.id) forgetFailedSave();
		followed.current = post.id;
	}, [isDirty, post, forgetFailedSave]);
	return null;
}

interface SidePartsProps {
	mode?: string;
	/** The type of the record whose blocks are shown: the post's, or its template's. */
	rootType: string;
}

/**
 * The parts of the editor that work while a post is edited, but don't belong to its blocks: editing rules,
 * keyboard shortcuts and dialogs.
 */
export const SideParts = ({ mode, rootType }: SidePartsProps): ReactNode => (
	<>
		<PatternsMenuItems />
		{mode === 'template-locked' && <TemplateLockedEditingModes />}
		{rootType === NAVIGATION_POST_TYPE && <NavigationEditingMode />}
		<EditorKeyboardShortcuts />
		<FailedSave />
		<KeyboardShortcutHelpModal />
		<BlockDeletionWarnings />
		<StartPagePatternChooser />
		<StartTemplatePatternChooser />
		<PatternRenameHost />
		<PatternDuplicateHost />
	</>
);
