import { dispatch } from '@veltrane/data';
import { store as preferencesStore } from '@veltrane/preferences';

const PANELS = { inactivePanels: [], openPanels: ['post-status'] };

/** Sets the values that apply until the user chooses others. */
export function setPreferenceDefaults(): void {
	const { setDefaults } = dispatch(preferencesStore);
	setDefaults('core/edit-post', {
		editorMode: 'visual',
		fullscreenMode: true,
		...PANELS,
		welcomeGuide: true,
	});
	setDefaults('core', {
		hiddenBlockTypes: [],
		...PANELS,
		isPublishSidebarEnabled: true,
		fixedToolbar: false,
	});
}
