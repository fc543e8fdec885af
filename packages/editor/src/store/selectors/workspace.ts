import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { store as coreStore } from '@veltrane/core-data';
import { createRegistrySelector, createSelector } from '@veltrane/data';
import { store as preferencesStore } from '@veltrane/preferences';
import type { State } from '../state';
import { EDITOR_SETTINGS_DEFAULTS, type EditorSettings } from '../settings';

export const getEditorSettings = createSelector(
	(state: State): EditorSettings => ({ ...EDITOR_SETTINGS_DEFAULTS, ...state.editorSettings }),
	// The names of the default colours depend on the language, so the settings are computed anew when it
	// changes.
	(state) => [state.editorSettings, EDITOR_SETTINGS_DEFAULTS.colors],
);

export const isPostTitleSelected = (state: State): boolean => Boolean(state.postTitle?.isSelected);

/**
 * Returns "post-only" if the post is shown alone, or the way in which it is shown inside its template.
 * Undefined on a phone.
 */
export const getRenderingMode = (state: State): string | undefined => state.renderingMode;
/** Returns the kind of device whose screen width the post is shown in. Undefined on a phone. */
export const getDeviceType = (state: State): string | undefined => state.deviceType;
export const isInserterOpened = (state: State): boolean => Boolean(state.blockInserterPanel);
export const isListViewOpened = (state: State): boolean => Boolean(state.listViewPanel);
export const isPublishSidebarOpened = (state: State): boolean =>
	Boolean(state.publishSidebarActive);

const preference = <Value>(name: string) =>
	createRegistrySelector(
		(select) => (_state: State) => select(preferencesStore).get('core', name) as Value | undefined,
	);

const getModePreference = preference<'visual' | 'text'>('editorMode');
const getOpenPanels = preference<readonly string[]>('openPanels');
const getInactivePanels = preference<readonly string[]>('inactivePanels');
const getPublishSidebarPreference = preference<boolean>('isPublishSidebarEnabled');

/** Whether the post is edited as blocks, or as HTML. */
export const getEditorMode = (state: State): 'visual' | 'text' =>
	getModePreference(state) ?? 'visual';

export const isPublishSidebarEnabled = (state: State): boolean =>
	Boolean(getPublishSidebarPreference(state));
export const isEditorPanelOpened = (state: State, panelName: string): boolean =>
	Boolean(getOpenPanels(state)?.includes(panelName));
export const isEditorPanelRemoved = (state: State, panelName: string): boolean =>
	Boolean(state.removedPanels?.includes(panelName));
export const isEditorPanelEnabled = (state: State, panelName: string): boolean =>
	!isEditorPanelRemoved(state, panelName) && !getInactivePanels(state)?.includes(panelName);

export const hasEditorUndo = createRegistrySelector(
	(select) =>
		(_state: State): boolean =>
			select(coreStore).hasUndo(),
);
export const hasEditorRedo = createRegistrySelector(
	(select) =>
		(_state: State): boolean =>
			select(coreStore).hasRedo(),
);

const FORMATS: Readonly<Record<string, string>> = {
	'core/image': 'image',
	'core/quote': 'quote',
	'core/pullquote': 'quote',
	'core/gallery': 'gallery',
	'core/video': 'video',
	'core/audio': 'audio',
};

const EMBEDDED_FORMATS: Readonly<Record<string, string>> = {
	youtube: 'video',
	vimeo: 'video',
	spotify: 'audio',
	soundcloud: 'audio',
};

/** Returns the post format that suits the blocks of the post, such as "gallery", or null if none does. */
export const getSuggestedPostFormat = createRegistrySelector(
	(select) =>
		(_state: State): string | null => {
			const [first, second, third] = select(blockEditorStore).getBlocks();
			if (!first || third || (second && second.name !== 'core/paragraph')) {
				return null;
			}
			if (!second && first.name === 'core/embed') {
				const provider = first.attributes.providerNameSlug;
				return Object.hasOwn(EMBEDDED_FORMATS, provider) ? EMBEDDED_FORMATS[provider]! : null;
			}
			return FORMATS[first.name] ?? null;
		},
);
