import { BlockToolbar } from '@veltrane/block-editor';
import {
	BlockInspector,
	BlockSettingsMenu,
	downloadBlob,
	useGlobalStylesOutput,
} from '@veltrane/block-editor/browser';
import { Button, DropdownMenu, MenuGroup, MenuItem, PanelBody } from '@veltrane/components/browser';
import { useDispatch, useRegistry, useSelect } from '@veltrane/data/react';
import {
	type CloseSavePanel,
	GlobalStylesProvider,
	PatternDuplicateHost,
	PatternRenameHost,
	PostPublishButton,
	PostTaxonomies,
	store,
} from '@veltrane/editor/browser';
import { cog, list, plus, redo, undo } from '@veltrane/icons';
import { store as interfaceStore } from '@veltrane/interface';
import { ReusableBlocksMenuItems } from '@veltrane/reusable-blocks/browser';
import { useState } from 'react';
import { Notices } from './notices';
import { Panels } from './panels';
import './shell.css';

/** The items of the menu "Options" that are the shell's own. */
function Options({ onClose }: { onClose: () => void }) {
	const { openModal } = useDispatch(interfaceStore);
	const post = useRegistry().select(store);
	const items = {
		...(post.getCurrentPostType() === 'vt_block' && {
			'Rename pattern': () => openModal(PatternRenameHost.modalName),
			'Duplicate pattern': () => openModal(PatternDuplicateHost.modalName),
		}),
		'Download as HTML': () => downloadBlob('post.html', post.getEditedPostContent(), 'text/html'),
		'Keyboard shortcuts': () => openModal('editor/keyboard-shortcut-help'),
		Preferences: () => openModal('editor/preferences'),
	};
	return Object.entries(items).map(([label, act]) => (
		<MenuItem
			key={label}
			onClick={() => {
				onClose();
				act();
			}}
		>
			{label}
		</MenuItem>
	));
}

function Header({ openSavePanel }: { openSavePanel: (update: () => CloseSavePanel) => void }) {
	const editor = useDispatch(store);
	const state = useSelect((select) => {
		const post = select(store);
		return {
			isInserting: post.isInserterOpened(),
			isListing: post.isListViewOpened(),
			isPublishing: post.isPublishSidebarOpened(),
			hasChecks: post.isPublishSidebarEnabled() && !post.isCurrentPostPublished(),
			canSaveDraft: post.isEditedPostDirty() && !post.isSavingPost(),
			hasUndo: post.hasEditorUndo(),
			hasRedo: post.hasEditorRedo(),
		};
	}, []);
	return (
		<header className="shell__header">
			<Button
				variant="primary"
				icon={plus}
				label="Add block"
				aria-expanded={state.isInserting}
				onClick={() => editor.setIsInserterOpened(!state.isInserting)}
			/>
			<Button
				icon={undo}
				label="Undo"
				aria-disabled={!state.hasUndo}
				onClick={() => editor.undo()}
			/>
			<Button
				icon={redo}
				label="Redo"
				aria-disabled={!state.hasRedo}
				onClick={() => editor.redo()}
			/>
			<Button
				icon={list}
				label="Document Overview"
				isPressed={state.isListing}
				onClick={() => editor.setIsListViewOpened(!state.isListing)}
			/>
			<div className="shell__tools">
				<BlockToolbar />
			</div>
			<BlockSettingsMenu />
			{state.hasChecks && (
				<Button
					variant="tertiary"
					aria-disabled={!state.canSaveDraft}
					onClick={() => editor.savePost()}
				>
					Save draft
				</Button>
			)}
			<Panels.PinnedItems.Slot scope="core" />
			<PostPublishButton
				isToggle={state.hasChecks}
				isOpen={state.isPublishing}
				onToggle={() => editor.togglePublishSidebar()}
				setEntitiesSavedStatesCallback={openSavePanel}
			/>
			<DropdownMenu label="Options" popoverProps={{ placement: 'bottom-end' }}>
				{({ onClose }) => (
					<MenuGroup>
						<Panels.ViewMoreMenuGroup.Slot fillProps={{ onClose }} />
						<Panels.ToolsMoreMenuGroup.Slot fillProps={{ onClose }} />
						<Options onClose={onClose} />
					</MenuGroup>
				)}
			</DropdownMenu>
		</header>
	);
}

const Settings = () => (
	<Panels.ComplementaryArea
		scope="core"
		identifier="edit-post/document"
		title="Settings"
		closeLabel="Close Settings"
		icon={cog}
		isActiveByDefault
	>
		<BlockInspector />
		<PanelBody>
			<Panels.PostCardPanel actions={<Panels.PostActions />} />
			<Panels.PrivatePostExcerptPanel />
			<div>
				<Panels.PostContentInformation />
				<Panels.PostLastEditedPanel />
			</div>
			<Panels.PostStatus />
		</PanelBody>
		<PostTaxonomies
			taxonomyWrapper={(selector, { labels }) => (
				<PanelBody title={labels.menu_name}>{selector}</PanelBody>
			)}
		/>
		<Panels.PatternOverridesPanel />
	</Panels.ComplementaryArea>
);

const Canvas = () => <Panels.VisualEditor autoFocus styles={useGlobalStylesOutput()[0]} />;

/** The least of a shell for browsers: it sets the editor's panels around its canvas. */
export function Shell() {
	const [onSaved, setOnSaved] = useState<CloseSavePanel | boolean>(false);
	const { isInserting, isListing } = useSelect(
		(select) => ({
			isInserting: select(store).isInserterOpened(),
			isListing: select(store).isListViewOpened(),
		}),
		[],
	);
	const closeSavePanel: CloseSavePanel = (saved) => {
		if (typeof onSaved === 'function') onSaved(saved);
		setOnSaved(false);
	};
	return (
		<div className="shell">
			<Header openSavePanel={setOnSaved} />
			<main className="shell__body">
				{isInserting && <Panels.InserterSidebar />}
				{isListing && <Panels.ListViewSidebar />}
				<div className="shell__canvas">
					<GlobalStylesProvider>
						<Canvas />
					</GlobalStylesProvider>
					<Notices />
				</div>
				<Panels.ComplementaryArea.Slot scope="core" />
			</main>
			<Settings />
			<Panels.SavePublishPanels
				isEntitiesSavedStatesOpen={Boolean(onSaved)}
				setEntitiesSavedStatesCallback={setOnSaved}
				closeEntitiesSavedStates={closeSavePanel}
			/>
			<Panels.PreferencesModal />
			<ReusableBlocksMenuItems />
		</div>
	);
}
