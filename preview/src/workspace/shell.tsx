import {
	BlockInspector,
	BlockSettingsMenu,
	BlockToolbar,
	downloadBlob,
	useGlobalStylesOutput,
} from '@veltrane/block-editor/browser';
import { __unstableAutocompletionItemsSlot as CompletionsSlot } from '@veltrane/components';
import { Button, DropdownMenu, MenuGroup, MenuItem, PanelBody } from '@veltrane/components/browser';
import { useEvent, useViewportMatch } from '@veltrane/compose';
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

/** The items that this page adds to the menu "Options". */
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

/**
 * Calls `act` for a pressed button. If the button was pressed by a key, it keeps the focus. Otherwise, undo
 * would move the focus to the changed text, and the text would get the next key press.
 */
function keepKeyboard({ currentTarget, detail }: MouseEvent<HTMLElement>, act: () => void): void {
	flushSync(act);
	// `detail` is the number of clicks. It is 0 if the button was pressed by a key.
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
		// If the user has chosen any other status, saving the post would publish it.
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

/**
 * Returns the name of the settings panel. The editor has one name for the settings of the post and one for
 * those of the selected block, but here a single panel shows both. It uses the name that is open at the
 * moment.
 */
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

/**
 * In a narrow window, the settings are as wide as the page. So they close when the panel of blocks or the list
 * of blocks opens beside them, and the other way round. Returns whether the settings cover the post.
 */
function useTurns(isBeside: boolean): boolean {
	const isNarrow = useViewportMatch('medium', '<');
	const area = useSelect((select) => select(interfaceStore).getActiveComplementaryArea('core'), []);
	const { disableComplementaryArea } = useDispatch(interfaceStore);
	const { setIsInserterOpened, setIsListViewOpened } = useDispatch(store);
	const giveWay = useEvent((to: 'settings' | 'blocks') => {
		if (!isNarrow) return;
		if (to === 'blocks') return disableComplementaryArea('core');
		setIsInserterOpened(false);
		setIsListViewOpened(false);
	});
	useEffect(() => {
		if (area) giveWay('settings');
	}, [area, giveWay]);
	useEffect(() => {
		if (isBeside) giveWay('blocks');
	}, [isBeside, giveWay]);
	return isNarrow && Boolean(area);
}

/** Makes the browser ask the user before the tab is closed, if there is anything that the site lacks. */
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

/**
 * A simple page for the editor in a browser. It arranges the editor's panels around the canvas, and warns
 * before unsaved changes are lost.
 */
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
	const isCovered = useTurns(isInserting || isListing);
	const { hasNonPostEntityChanges } = useRegistry().select(store);
	const { createInfoNotice } = useDispatch(noticesStore);
	// The keyboard shortcut saves the post alone. About other unsaved records, there is only a notice, as one goes on
	// writing.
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
					{/* Keys must not change what nobody sees. */}
					<div className="shell__canvas" inert={isCovered}>
						<GlobalStylesProvider>
							<Canvas />
						</GlobalStylesProvider>
					</div>
					<CompletionsSlot />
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
