/** Controls for preferences in the browser's edition. A phone never loads them. */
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

/** The parts of the preferences dialog, which only the editor's own packages can unlock. */
export const privateApis = {};
lock(privateApis, views);
