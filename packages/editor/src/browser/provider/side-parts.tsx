import { PatternsMenuItems } from '@veltrane/patterns/browser';
import type { ReactNode } from 'react';
import { NAVIGATION_POST_TYPE } from '../../store/constants';
import { EditorKeyboardShortcuts } from '../shortcuts/editor-keyboard-shortcuts';
import { KeyboardShortcutHelpModal } from '../shortcuts/help-modal';
import { BlockDeletionWarnings } from './dialogs/block-deletion-warnings';
import { PatternDuplicateHost, PatternRenameHost } from './dialogs/pattern-hosts';
import { StartPagePatternChooser, StartTemplatePatternChooser } from './dialogs/start-choosers';
import { NavigationEditingMode, TemplateLockedEditingModes } from './editing-modes';

interface SidePartsProps {
	mode?: string;
	/** The type of the record whose blocks are shown: the post's, or its template's. */
	rootType: string;
}

/** What works beside the blocks for as long as a post is edited: rules, keys and dialogs. */
export const SideParts = ({ mode, rootType }: SidePartsProps): ReactNode => (
	<>
		<PatternsMenuItems />
		{mode === 'template-locked' && <TemplateLockedEditingModes />}
		{rootType === NAVIGATION_POST_TYPE && <NavigationEditingMode />}
		<EditorKeyboardShortcuts />
		<KeyboardShortcutHelpModal />
		<BlockDeletionWarnings />
		<StartPagePatternChooser />
		<StartTemplatePatternChooser />
		<PatternRenameHost />
		<PatternDuplicateHost />
	</>
);
