import { type ThunkArgs, createRegistrySelector, createStore, register } from '@veltrane/data';
import { type PrivateDispatch, store as editorStore } from '@veltrane/editor/store';
import { store as interfaceStore } from '@veltrane/interface';
import { store as preferencesStore } from '@veltrane/preferences';
import { unlock } from '../lock-unlock';
import { type State, metaBoxActions, metaBoxSelectors, reducer } from './meta-boxes';
import { getEditedPostTemplate } from './on-demand';
import { retiredActions, retiredSelectors } from './retired';

type Args = ThunkArgs<typeof selectors, object>;

const SCOPE = 'core';
const SIDEBARS = ['edit-post/document', 'edit-post/block'];
const NO_NAMES: readonly string[] = [];

const getPreference = createRegistrySelector(
	(select) =>
		(_state: State, scope: string, name: string): unknown =>
			select(preferencesStore).get(scope, name),
);

/** Returns the name of the open side area, which a phone shows as a sheet. */
const getActiveGeneralSidebarName = createRegistrySelector(
	(select) =>
		(_state: State): string | null | undefined =>
			select(interfaceStore).getActiveComplementaryArea(SCOPE),
);

const selectors = {
	...metaBoxSelectors,
	...retiredSelectors,
	getEditedPostTemplate,
	getActiveGeneralSidebarName,
	isEditorSidebarOpened: (state: State): boolean =>
		SIDEBARS.includes(getActiveGeneralSidebarName(state) ?? ''),
	isPluginSidebarOpened(state: State): boolean {
		const name = getActiveGeneralSidebarName(state);
		return Boolean(name) && !SIDEBARS.includes(name!);
	},
	getEditorMode: (state: State): string =>
		(getPreference(state, SCOPE, 'editorMode') as string | undefined) ?? 'visual',
	getHiddenBlockTypes: (state: State): readonly string[] =>
		(getPreference(state, SCOPE, 'hiddenBlockTypes') as readonly string[] | undefined) ?? NO_NAMES,
	isFeatureActive: (state: State, feature: string): boolean =>
		Boolean(getPreference(state, 'core/edit-post', feature)),
	isPluginItemPinned: createRegistrySelector(
		(select) =>
			(_state: State, pluginName: string): boolean =>
				select(interfaceStore).isItemPinned(SCOPE, pluginName),
	),
};

const actions = {
	...metaBoxActions,
	...retiredActions,

	/** Opens a side area. "edit-post/block" has the settings of the selected block. */
	openGeneralSidebar:
		(name: string) =>
		({ registry }: Args): void =>
			registry.dispatch(interfaceStore).enableComplementaryArea(SCOPE, name),
	closeGeneralSidebar:
		() =>
		({ registry }: Args): void =>
			registry.dispatch(interfaceStore).disableComplementaryArea(SCOPE),

	/** Lets the inserter offer block types again that were hidden. */
	showBlockTypes:
		(names: string | readonly string[]) =>
		({ registry }: Args): void =>
			unlock<PrivateDispatch>(registry.dispatch(editorStore)).showBlockTypes(names),
	hideBlockTypes:
		(names: string | readonly string[]) =>
		({ registry }: Args): void =>
			unlock<PrivateDispatch>(registry.dispatch(editorStore)).hideBlockTypes(names),

	toggleFeature:
		(feature: string) =>
		({ registry }: Args): void =>
			registry.dispatch(preferencesStore).toggle('core/edit-post', feature),
	togglePinnedPluginItem:
		(pluginName: string) =>
		({ registry }: Args): void => {
			const { pinItem, unpinItem } = registry.dispatch(interfaceStore);
			const isPinned = registry.select(interfaceStore).isItemPinned(SCOPE, pluginName);
			(isPinned ? unpinItem : pinItem)(SCOPE, pluginName);
		},
};

/** The state of the post editor's screen: open areas, hidden block types, and the boxes that a site adds. */
export const store = createStore('core/edit-post', {
	reducer,
	actions,
	selectors,
});

register(store);

declare module '@veltrane/data' {
	interface StoresByName {
		'core/edit-post': typeof store;
	}
}
