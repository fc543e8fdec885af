// These imports come first, because they add the block supports and the shared views and controls of blocks
// before any plug-in changes block types.
import '@veltrane/block-editor/supports';
import '@veltrane/block-editor';
import { setAnnouncer } from '@veltrane/a11y';
import { store as blocksStore, unregisterBlockType } from '@veltrane/blocks';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { whileIdle } from '@veltrane/compose/plain';
import { store as coreStore } from '@veltrane/core-data';
import { defaultRegistry, dispatch, once, persistence, select } from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor/store';
import { store as interfaceStore } from '@veltrane/interface';
import { forgetGone } from '@veltrane/host/marquet';
import { addAction, addFilter, applyFilters, doAction } from '@veltrane/hooks';
import { registerCoreBlock, registerCoreBlocks } from '@veltrane/block-library';
import { initializeEditor, store as editPostStore } from '@veltrane/edit-post';
import { type PlatformName, setPlatform } from '@veltrane/keycodes';
import { getTranslation } from '@veltrane/languages';
import { store as preferencesStore } from '@veltrane/preferences';
import { store as reusableBlocksStore } from '@veltrane/reusable-blocks';
import { store as viewportStore } from '@veltrane/viewport';
import { cloneElement, type ReactElement } from 'react';
import { AccessibilityInfo, I18nManager, LogBox, Platform } from 'react-native';
import installFetchHandler, { outdateAnswers } from './fetch-handler';
import { type HostProps, toEditorProps } from './host-props';
import { setupLocale, type PluginTranslation } from './setup-locale';

export interface StartUpOptions {
	/** Called at every mount, before the editor is created. Plug-ins add their hooks in it. */
	beforeInitCallback?: (props: HostProps) => void;
	pluginTranslations?: readonly PluginTranslation[];
}

/**
 * Prepares everything that a mount of the editor needs, and returns the editor. The host may mount again in
 * the same runtime, with another post or language, while stores, hooks and translations are still there. So
 * all preparation belongs here, under one of three heads:
 *
 * - cleared: the post and the language of the previous mount (`clearLastPost`, `setupLocale`) and, when the
 * post is opened, the notices and all data of the site (`openPost`)
 * - at every mount: the language, the state of the plug-ins, the blocks that the host allows, the properties
 * - once in the runtime: `loadStores`, `setUpRuntime`, `registerCoreBlocksOnce` and the set-up of the
 * plug-ins
 */
export function startUp(
	props: HostProps,
	{ beforeInitCallback, pluginTranslations }: StartUpOptions,
): ReactElement {
	loadStores();
	clearLastPost(props);
	setupLocale(props.locale, props.translations, getTranslation, pluginTranslations);
	// Block types that were registered at an earlier mount get their texts in the current language.
	dispatch(blocksStore).reapplyBlockTypeFilters();
	beforeInitCallback?.(props);
	const editor = setUpRuntime();
	doAction('native.pre-render', props);
	return cloneElement(editor, applyFilters<object>('native.block_editor_props', props));
}

/**
 * Loads the stores that other code requests by name. On a phone, a store's module runs, and registers the
 * store, only when one of its exports is first read. Requesting a store by name doesn't load the module.
 */
function loadStores(): void {
	for (const store of [
		blockEditorStore,
		coreStore,
		editorStore,
		editPostStore,
		interfaceStore,
		preferencesStore,
		reusableBlocksStore,
		viewportStore,
	]) {
		select(store.name);
	}
}

function clearLastPost({ zephraState }: HostProps): void {
	dispatch(blockEditorStore).resetBlocks([]);
	forgetGone();
	outdateAnswers(zephraState?.blogId);
	// The sidebar may show the settings of a block of the previous post.
	dispatch(editPostStore).closeGeneralSidebar();
}

/** Sets up what lasts as long as the runtime, and returns the editor element that all mounts share. */
const setUpRuntime = once(() => {
	LogBox.ignoreLogs([/^Require cycle:/]);
	// The views set their writing direction themselves, from the editor's language.
	I18nManager.forceRTL(false);
	setPlatform(Platform.OS as PlatformName);
	setAnnouncer((message) => AccessibilityInfo.announceForAccessibility(message));
	defaultRegistry.use(persistence, { storageKey: 'VT_DATA_USER_1' });
	installFetchHandler();
	addAction('native.pre-render', 'core/device-editor', registerBlocks);
	addFilter('native.block_editor_props', 'core/device-editor', toEditorProps);
	return initializeEditor('tessaro', 'post', 1);
});

const registerCoreBlocksOnce = once(registerCoreBlocks);

function registerBlocks(props: HostProps): void {
	registerCoreBlocksOnce();
	// An earlier mount may have registered `core/block` for another site.
	if (props.capabilities?.reusableBlock === true) registerCoreBlock('core/block');
	else unregisterBlockType('core/block');
	doAction('native.post-register-core-blocks', props);
}

/**
 * Creates the remaining block types while the phone is idle, so that the block menu opens faster. The
 * returned function stops the work.
 */
export function makeBlockTypesAhead(): () => void {
	const { getBlockTypeNames, getBlockStyles, getBlockVariations } = select(blocksStore);
	const names = [...getBlockTypeNames()];
	return whileIdle(() => {
		const name = names.shift();
		if (!name) return false;
		// Styles and variations are derived from the block type, so reading them creates the type too.
		getBlockStyles(name);
		getBlockVariations(name);
		return true;
	});
}
