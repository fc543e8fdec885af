import {
	BlockInspector,
	BlockSettingsMenu,
	BlockToolbar,
	downloadBlob,
	useGlobalStylesOutput,
} from '@veltrane/block-editor/browser';
import { __unstableAutocompletionItemsSlot as CompletionsSlot } from '@veltrane/components';
import { Button, DropdownMenu, MenuGroup, MenuItem, PanelBody } from '@veltrane/components/browser';
import { store as coreStore } from '@veltrane/core-data';
import { useDispatch, useRegistry, useSelect } from '@veltrane/data/react';
import {
	AutosaveMonitor,
	type CloseSavePanel,
	type PrivateSelect,
	GlobalStylesProvider,
	PatternDuplicateHost,
	PatternRenameHost,
	PostPublishButton,
	PostTaxonomies,
	store,
} from '@veltrane/editor/browser';
import { cog, list, plus, redo, undo } from '@veltrane/icons';
import { store as interfaceStore } from '@veltrane/interface';
import { useShortcut } from '@veltrane/keyboard-shortcuts/browser';
import { store as noticesStore } from '@veltrane/notices';
import { ReusableBlocksMenuItems } from '@veltrane/reusable-blocks/browser';
import { type MouseEvent, type Ref, useEffect, useMemo, useState } from 'react';
import { flushSync } from 'react-dom';
import { Notices } from './notices';
import { Panels, unlock } from './panels';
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

/** Leaves the focus on a button that a key has pressed. The text that undo leads to would take the next press. */
function keepKeyboard({ currentTarget, detail }: MouseEvent<HTMLElement>, act: () => void): void {
	flushSync(act);
	// `detail` counts a pointer's clicks, and is 0 for a key.
	if (detail === 0) currentTarget.focus();
}

function Header({ openSavePanel }: { openSavePanel: (update: () => CloseSavePanel) => void }) {
	const editor = useDispatch(store);
	const toggles = unlock<PrivateSelect>(useRegistry().select(store));
	const state = useSelect((select) => {
		const post = select(store);
		const [stored, chosen] = [
			post.getCurrentPost().status,
			post.getEditedPostAttribute('status'),
		].map((status) => (status === 'auto-draft' ? 'draft' : status));
		// With any other status among its edits, saving would publish the post.
		const isDraft = ['draft', 'pending'].includes(chosen);
		return {
			isInserting: post.isInserterOpened(),
			isListing: post.isListViewOpened(),
			isPublishing: post.isPublishSidebarOpened(),
			hasChecks:
				post.isPublishSidebarEnabled() &&
				!post.isCurrentPostPublished() &&
				!(post.isCurrentPostScheduled() && post.isEditedPostBeingScheduled()),
			isDraft,
			isMadeDraft: isDraft && chosen !== stored,
			canSaveDraft: post.isEditedPostDirty() && post.isEditedPostSaveable(),
			hasUndo: post.hasEditorUndo(),
			hasRedo: post.hasEditorRedo(),
		};
	}, []);
	return (
		<header className="shell__header">
			<Button
				variant="primary"
				icon={plus}
				ref={toggles.getInserterSidebarToggleRef() as Ref<HTMLButtonElement>}
				label="Add block"
				aria-expanded={state.isInserting}
				onClick={() => editor.setIsInserterOpened(!state.isInserting)}
			/>
			<Button
				icon={undo}
				label="Undo"
				aria-disabled={!state.hasUndo}
				onClick={(press) => keepKeyboard(press, editor.undo)}
			/>
			<Button
				icon={redo}
				label="Redo"
				aria-disabled={!state.hasRedo}
				onClick={(press) => keepKeyboard(press, editor.redo)}
			/>
			<Button
				icon={list}
				ref={toggles.getListViewToggleRef() as Ref<HTMLButtonElement>}
				label="Document Overview"
				isPressed={state.isListing}
				onClick={() => editor.setIsListViewOpened(!state.isListing)}
			/>
			<div className="shell__tools">
				<BlockToolbar />
				<BlockSettingsMenu />
			</div>
			{state.hasChecks && state.isDraft && !state.isMadeDraft && (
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
				// A post that is made a draft has no readers, so there is nothing to check before that.
				isToggle={state.hasChecks && !state.isMadeDraft}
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

/** One panel serves the post and its selected block, under whichever of their names is open. */
function useSettingsArea(): string {
	Panels.useAutoSwitchEditorSidebars();
	const area = useSelect((select) => select(interfaceStore).getActiveComplementaryArea('core'), []);
	return area === 'edit-post/block' ? area : 'edit-post/document';
}

const Settings = () => (
	<Panels.ComplementaryArea
		scope="core"
		identifier={useSettingsArea()}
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

function Canvas() {
	const [ofSite] = useGlobalStylesOutput();
	const ofTheme = useSelect((select) => select(store).getEditorSettings().styles, []);
	const styles = useMemo(() => [...(ofSite ?? []), ...(ofTheme ?? [])], [ofSite, ofTheme]);
	return <Panels.VisualEditor autoFocus styles={styles} />;
}

/** Has the browser ask before a tab closes that has something the site lacks. */
function useUnsavedWarning(): void {
	const registry = useRegistry();
	useEffect(() => {
		function warn(event: Event): void {
			const unsaved = registry.select(coreStore).__experimentalGetDirtyEntityRecords();
			if (unsaved.length > 0 || registry.select(store).hasPendingWork()) event.preventDefault();
		}
		window.addEventListener('beforeunload', warn);
		return () => window.removeEventListener('beforeunload', warn);
	}, [registry]);
}

/** The least of a shell for browsers: it keeps what is written, and sets the editor's panels around its canvas. */
export function Shell() {
	useUnsavedWarning();
	const [onSaved, setOnSaved] = useState<CloseSavePanel | boolean>(false);
	const { isInserting, isListing } = useSelect(
		(select) => ({
			isInserting: select(store).isInserterOpened(),
			isListing: select(store).isListViewOpened(),
		}),
		[],
	);
	const { hasNonPostEntityChanges } = useRegistry().select(store);
	const { createInfoNotice } = useDispatch(noticesStore);
	// These keys save the post alone. A panel that opened by itself would take the next letters from the text.
	useShortcut('core/editor/save', () => {
		if (hasNonPostEntityChanges()) {
			createInfoNotice('Changes outside the post are not saved yet.', { id: 'unsaved-changes' });
		}
	});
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
				<div className="shell__middle">
					<div className="shell__canvas">
						<GlobalStylesProvider>
							<Canvas />
						</GlobalStylesProvider>
						<CompletionsSlot />
					</div>
					<Notices />
				</div>
				<Panels.ComplementaryArea.Slot scope="core" />
			</main>
			<AutosaveMonitor />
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
