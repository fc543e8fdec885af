/** Controls of preferences for the browser's layout; a phone never loads them. */
import { lock } from '../lock-unlock';
import { PreferenceBaseOption, PreferenceToggleControl } from './preference-toggle-control';
import { PreferencesModal, PreferencesModalSection } from './preferences-modal';
import { PreferencesModalTabs } from './preferences-modal-tabs';

export { PreferenceToggleMenuItem } from './preference-toggle-menu-item';

const views = {
	PreferenceBaseOption,
	PreferenceToggleControl,
	PreferencesModal,
	PreferencesModalSection,
	PreferencesModalTabs,
};

export type PreferenceViews = typeof views;

/** Holds the parts of the preferences dialog for the editor's own packages. */
export const privateApis = {};
lock(privateApis, views);
