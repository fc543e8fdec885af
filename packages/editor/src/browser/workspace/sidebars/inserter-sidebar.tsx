import { InserterLibrary } from '@veltrane/block-editor/browser';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { useViewportMatch } from '@veltrane/compose';
import { useDispatch } from '@veltrane/data/react';
import { store as interfaceStore } from '@veltrane/interface';
import { store as preferencesStore } from '@veltrane/preferences';
import { unlock } from '../../../lock-unlock';
import { DialogArea, onEscape } from '../basics/dialog-area';
import { useEditor, useEditorActions } from '../basics/use-editor';

/** The sidebar with the blocks and patterns that can be inserted. */
export function InserterSidebar() {
	const { setIsInserterOpened } = useEditorActions();
	const { disableComplementaryArea } = useDispatch(interfaceStore);
	const { point, toggle, sectionRoot, showMostUsedBlocks, hasSidePanel } = useEditor(
		(editor, _site, select) => ({
			point: editor.getInsertionPoint(),
			toggle: editor.getInserterSidebarToggleRef(),
			sectionRoot:
				select(blockEditorStore).__unstableGetEditorMode() === 'zoom-out'
					? unlock<{ sectionRootClientId?: string } | undefined>(
							select(blockEditorStore).getSettings(),
						)?.sectionRootClientId
					: undefined,
			showMostUsedBlocks: Boolean(select(preferencesStore).get('core', 'mostUsedBlocks')),
			hasSidePanel:
				Boolean(select(interfaceStore).getActiveComplementaryArea('core')) ||
				editor.isPublishSidebarOpened(),
		}),
	);
	function close(): void {
		setIsInserterOpened(false);
		toggle.current?.focus();
	}
	const library = (
		<div className="editor-inserter-sidebar__content">
			<InserterLibrary
				showMostUsedBlocks={showMostUsedBlocks}
				showInserterHelpPanel
				shouldFocusBlock={useViewportMatch('medium', '<')}
				rootClientId={sectionRoot || point.rootClientId}
				__experimentalInsertionIndex={point.insertionIndex}
				__experimentalInitialTab={point.tab}
				__experimentalInitialCategory={point.category}
				__experimentalFilterValue={point.filterValue}
				onPatternCategorySelection={
					hasSidePanel ? () => disableComplementaryArea('core') : undefined
				}
				onClose={close}
			/>
		</div>
	);
	return '__experimentalEnableZoomedOutPatternsTab' in window &&
		window.__experimentalEnableZoomedOutPatternsTab ? (
		<div className="editor-inserter-sidebar" onKeyDown={onEscape(close)}>
			{library}
		</div>
	) : (
		<DialogArea className="editor-inserter-sidebar" onClose={() => setIsInserterOpened(false)}>
			{library}
		</DialogArea>
	);
}
