import { createSlotFill } from '@veltrane/components';
import { Button } from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { useEditor, useEditorActions } from '../basics/use-editor';
import { PluginPostPublishPanel, PluginPrePublishPanel } from '../publish/check-panel';
import type { CloseSavePanel } from '../publish/publish-button';
import { PostPublishPanel } from '../publish/publish-panel';
import { EntitiesSavedStates } from './entities-saved-states';

const { Fill: ActionsPanelFill, Slot } = createSlotFill('ActionsPanel');
export { ActionsPanelFill };

const Opener = ({ name, label, onClick }: { name: string; label: string; onClick: () => void }) => (
	<div className={`editor-layout__toggle-${name}`}>
		<Button
			variant="secondary"
			className={`editor-layout__toggle-${name}-button`}
			aria-expanded={false}
			onClick={onClick}
		>
			{label}
		</Button>
	</div>
);

export interface SavePublishPanelsProps {
	setEntitiesSavedStatesCallback: (isOpen: true) => void;
	closeEntitiesSavedStates: CloseSavePanel;
	isEntitiesSavedStatesOpen: boolean;
	forceIsDirtyPublishPanel?: boolean;
}

/** The panel that saves several records, the publish panel, or the button that opens one of them. */
export function SavePublishPanels({
	setEntitiesSavedStatesCallback,
	closeEntitiesSavedStates,
	isEntitiesSavedStatesOpen,
	forceIsDirtyPublishPanel,
}: SavePublishPanelsProps) {
	const { closePublishSidebar, togglePublishSidebar } = useEditorActions();
	const isPublishing = useEditor((editor) => editor.isPublishSidebarOpened());
	const opener = useEditor((editor) => editor.hasNonPostEntityChanges()) ? (
		<Opener
			name="entities-saved-states-panel"
			label={__('Open save panel')}
			onClick={() => setEntitiesSavedStatesCallback(true)}
		/>
	) : (
		<Opener
			name="publish-panel"
			label={__('Open publish panel')}
			onClick={() => togglePublishSidebar()}
		/>
	);
	return (
		<>
			{isEntitiesSavedStatesOpen && <EntitiesSavedStates close={closeEntitiesSavedStates} />}
			<Slot bubblesVirtually />
			{!isEntitiesSavedStatesOpen &&
				(isPublishing ? (
					<PostPublishPanel
						onClose={closePublishSidebar}
						forceIsDirty={forceIsDirtyPublishPanel}
						PrePublishExtension={PluginPrePublishPanel.Slot}
						PostPublishExtension={PluginPostPublishPanel.Slot}
					/>
				) : (
					opener
				))}
		</>
	);
}
