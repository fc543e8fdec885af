// Block types gain what they support, and blocks their look and controls, before any plug-in has its say.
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
	/** Called at every mount, before the editor is there: the plug-ins add their hooks. */
	beforeInitCallback?: (props: HostProps) => void;
	pluginTranslations?: readonly PluginTranslation[];
}

/**
 * All that a mount of the editor does, and the one place to learn what outlives it. The host may
 * mount again in the same runtime, with another post or in another language; stores, hooks and
 * translations are still there then. So whatever is set up belongs here, under one of three heads:
 *
 * - cleared: what the last mount left of its post, and its language (`clearLastPost`, `setupLocale`),
 *   and, as the post is opened, notices and all that is known of the site (`openPost`);
 * - at every mount: language, plug-in state, the blocks that this host grants, the properties;
 * - once in the runtime: `loadStores`, `setUpRuntime`, `registerCoreBlocksOnce` and the set-ups of the plug-ins.
 */
export function startUp(
	props: HostProps,
	{ beforeInitCallback, pluginTranslations }: StartUpOptions,
): ReactElement {
	loadStores();
	clearLastPost(props);
	setupLocale(props.locale, props.translations, getTranslation, pluginTranslations);
	// Block types of earlier mounts get their texts in this one's language.
	dispatch(blocksStore).reapplyBlockTypeFilters();
	beforeInitCallback?.(props);
	const editor = setUpRuntime();
	doAction('native.pre-render', props);
	return cloneElement(editor, applyFilters<object>('native.block_editor_props', props));
}

/**
 * A store registers itself when its module runs, and on a phone that is when somebody first reads
 * its export. These are also asked for by their names alone, which loads nothing.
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
	// The settings that were open were those of one of its blocks.
	dispatch(editPostStore).closeGeneralSidebar();
}

/** Everything that lasts as long as the runtime; gives the one editor element that all mounts show. */
const setUpRuntime = once(() => {
	LogBox.ignoreLogs([/^Require cycle:/]);
	// Each view follows the language by itself.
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
	// An earlier mount may have been for another site.
	if (props.capabilities?.reusableBlock === true) registerCoreBlock('core/block');
	else unregisterBlockType('core/block');
	doAction('native.post-register-core-blocks', props);
}

/**
 * Makes the kinds of blocks that the post doesn't hold while the phone is idle, so that the first list of
 * blocks needn't. The returned function ends it.
 */
export function makeBlockTypesAhead(): () => void {
	const { getBlockTypeNames, getBlockStyles, getBlockVariations } = select(blocksStore);
	const names = [...getBlockTypeNames()];
	return whileIdle(() => {
		const name = names.shift();
		if (!name) return false;
		// Both are made of the type.
		getBlockStyles(name);
		getBlockVariations(name);
		return true;
	});
}
