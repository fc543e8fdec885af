import { speak } from '@veltrane/a11y';
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { __ } from '@veltrane/i18n';
import { store as noticesStore } from '@veltrane/notices';
import { store as preferencesStore } from '@veltrane/preferences';
import type { Thunk } from './thunk';

/** Lets the user edit the post as blocks ("visual") or as HTML ("text"). */
export function switchEditorMode(mode: 'visual' | 'text'): Thunk {
	return ({ dispatch, registry }) => {
		registry.dispatch(preferencesStore).set('core', 'editorMode', mode);
		if (mode !== 'visual') {
			registry.dispatch(blockEditorStore).clearSelectedBlock();
		}
		if (mode === 'visual') {
			speak(__('Visual editor selected'), 'assertive');
		} else if (mode === 'text') {
			if (registry.select(preferencesStore).get('core', 'distractionFree')) {
				dispatch.toggleDistractionFree();
			}
			speak(__('Code editor selected'), 'assertive');
		}
	};
}

const setPublishSidebar =
	(isEnabled: boolean) =>
	(): Thunk =>
	({ registry }) =>
		registry.dispatch(preferencesStore).set('core', 'isPublishSidebarEnabled', isEnabled);

export const enablePublishSidebar = setPublishSidebar(true);
export const disablePublishSidebar = setPublishSidebar(false);

const togglePanelIn =
	(preference: string) =>
	(panelName: string): Thunk =>
	({ registry }) => {
		const panels = (registry.select(preferencesStore).get('core', preference) ??
			[]) as readonly string[];
		const next = panels.includes(panelName)
			? panels.filter((name) => name !== panelName)
			: [...panels, panelName];
		registry.dispatch(preferencesStore).set('core', preference, next);
	};

export const toggleEditorPanelEnabled = togglePanelIn('inactivePanels');
export const toggleEditorPanelOpened = togglePanelIn('openPanels');

export function toggleDistractionFree(): Thunk {
	return ({ dispatch, registry }) => {
		const { set, toggle } = registry.dispatch(preferencesStore);
		const wasOn = Boolean(registry.select(preferencesStore).get('core', 'distractionFree'));
		const goBack = () =>
			registry.batch(() => {
				set('core', 'fixedToolbar', wasOn);
				toggle('core', 'distractionFree');
			});
		registry.batch(() => {
			set('core', 'fixedToolbar', !wasOn);
			set('core', 'distractionFree', !wasOn);
			if (!wasOn) {
				dispatch.setIsInserterOpened(false);
				dispatch.setIsListViewOpened(false);
			}
			registry
				.dispatch(noticesStore)
				.createInfoNotice(wasOn ? __('Distraction free off.') : __('Distraction free on.'), {
					id: 'core/editor/distraction-free-mode/notice',
					type: 'snackbar',
					actions: [{ label: __('Undo'), onClick: goBack }],
				});
		});
	};
}
