import {
	EMPTY_OBJECT,
	type Registry,
	type Select,
	createRegistrySelector,
	createSelector,
} from '@veltrane/data';
import { deprecated } from '@veltrane/deprecated';
import {
	type InsertionPoint,
	type PrivateSelect,
	store as editorStore,
} from '@veltrane/editor/store';
import { store as interfaceStore } from '@veltrane/interface';
import { store as preferencesStore } from '@veltrane/preferences';
import { unlock } from '../lock-unlock';

type Notice = Parameters<typeof deprecated>[1];

const tellOfAction = (name: string, notice: Notice) =>
	deprecated(`dispatch( 'core/edit-post' ).${name}`, notice);

const action =
	<Args extends unknown[]>(
		name: string,
		notice: Notice,
		run: (registry: Registry, ...args: Args) => unknown,
	) =>
	(...args: Args) =>
	({ registry }: { registry: Registry }): void => {
		tellOfAction(name, notice);
		run(registry, ...args);
	};

/** Returns an action that now calls the action with the same name of another store. */
const movedAction = <Args extends unknown[] = []>(
	name: string,
	since: string,
	to = editorStore.name,
) =>
	action<Args>(name, { since, alternative: `dispatch( '${to}').${name}` }, (registry, ...args) =>
		registry.dispatch(to)[name](...args),
	);

const idleAction = (name: string, notice: Notice) => () => {
	tellOfAction(name, notice);
	return { type: 'NOTHING' };
};

export const retiredActions = {
	openModal: movedAction<[name: string]>('openModal', '6.3', interfaceStore.name),
	closeModal: movedAction('closeModal', '6.3', interfaceStore.name),
	openPublishSidebar: movedAction('openPublishSidebar', '6.6'),
	closePublishSidebar: movedAction('closePublishSidebar', '6.6'),
	togglePublishSidebar: movedAction('togglePublishSidebar', '6.6'),
	switchEditorMode: movedAction<[mode: 'visual' | 'text']>('switchEditorMode', '6.6'),
	toggleDistractionFree: movedAction('toggleDistractionFree', '6.6'),
	toggleEditorPanelEnabled: movedAction<[panelName: string]>('toggleEditorPanelEnabled', '6.5'),
	toggleEditorPanelOpened: movedAction<[panelName: string]>('toggleEditorPanelOpened', '6.5'),
	removeEditorPanel: movedAction<[panelName: string]>('removeEditorPanel', '6.5'),
	setIsInserterOpened: movedAction<[value: boolean | InsertionPoint]>('setIsInserterOpened', '6.5'),
	setIsListViewOpened: movedAction<[isOpen: boolean]>('setIsListViewOpened', '6.5'),
	__experimentalSetPreviewDeviceType: action(
		'__experimentalSetPreviewDeviceType',
		{ since: '6.5', version: '6.7', hint: 'registry.dispatch( editorStore ).setDeviceType' },
		(registry, deviceType: string) => registry.dispatch(editorStore).setDeviceType(deviceType),
	),
	__unstableCreateTemplate: idleAction('__unstableCreateTemplate', { since: '6.5' }),
	setIsEditingTemplate: idleAction('setIsEditingTemplate', {
		since: '6.5',
		alternative: "dispatch( 'core/editor').setRenderingMode",
	}),
	updatePreferredStyleVariations: idleAction('updatePreferredStyleVariations', {
		since: '6.6',
		hint: 'Preferred Style Variations are not supported anymore.',
	}),
};

const tellOfSelector = (name: string, notice: Notice) =>
	deprecated(`select( 'core/edit-post' ).${name}`, notice);

const selector = <Args extends unknown[], Answer>(
	name: string,
	notice: Notice,
	read: (select: Select, ...args: Args) => Answer,
) =>
	createRegistrySelector((select) => (_state: unknown, ...args: Args): Answer => {
		tellOfSelector(name, notice);
		return read(select, ...args);
	});

/** Returns a selector that now calls the selector with the same name of another store. */
const movedQuestion = <Args extends unknown[] = []>(
	name: string,
	since: string,
	to = editorStore.name,
) =>
	selector<Args, boolean>(
		name,
		{ since, alternative: `select( '${to}' ).${name}` },
		(select, ...args) => Boolean(select(to)[name](...args)),
	);

type Names = readonly string[] | undefined;
type Panels = Readonly<Record<string, { enabled?: boolean; opened?: boolean }>>;

const describePanels = createSelector(
	(_state: null, inactive: Names, open: Names): Panels => {
		const panels = new Map<string, Panels[string]>();
		inactive?.forEach((name) => panels.set(name, { enabled: false }));
		open?.forEach((name) => panels.set(name, { ...panels.get(name), opened: true }));
		return panels.size > 0 ? Object.fromEntries(panels) : EMPTY_OBJECT;
	},
	() => [],
);

const PREFERENCES = { since: '6.0', alternative: "select( 'core/preferences' ).get" };

const getPreferences = selector(
	'getPreferences',
	PREFERENCES,
	(select): Readonly<Record<string, unknown>> => {
		const read = (name: string) => select(preferencesStore).get('core', name);
		return {
			editorMode: read('editorMode'),
			hiddenBlockTypes: read('hiddenBlockTypes'),
			panels: describePanels(null, read('inactivePanels') as Names, read('openPanels') as Names),
		};
	},
);

export const retiredSelectors = {
	getPreferences,
	getPreference(state: unknown, name: string, defaultValue?: unknown): unknown {
		tellOfSelector('getPreference', PREFERENCES);
		return getPreferences(state)[name] ?? defaultValue;
	},
	isPublishSidebarOpened: movedQuestion('isPublishSidebarOpened', '6.6'),
	isEditorPanelRemoved: movedQuestion<[panelName: string]>('isEditorPanelRemoved', '6.5'),
	isEditorPanelEnabled: movedQuestion<[panelName: string]>('isEditorPanelEnabled', '6.5'),
	isEditorPanelOpened: movedQuestion<[panelName: string]>('isEditorPanelOpened', '6.5'),
	isInserterOpened: movedQuestion('isInserterOpened', '6.5'),
	isListViewOpened: movedQuestion('isListViewOpened', '6.5'),
	isModalActive: movedQuestion<[modalName: string]>('isModalActive', '6.3', interfaceStore.name),
	__experimentalGetPreviewDeviceType: selector(
		'__experimentalGetPreviewDeviceType',
		{ since: '6.5', version: '6.7', alternative: "select( 'core/editor' ).getDeviceType" },
		(select) => select(editorStore).getDeviceType(),
	),
	__experimentalGetInsertionPoint: selector(
		'__experimentalGetInsertionPoint',
		{ since: '6.5', version: '6.7' },
		(select): InsertionPoint => unlock<PrivateSelect>(select(editorStore)).getInsertionPoint(),
	),
	isEditingTemplate: selector(
		'isEditingTemplate',
		{ since: '6.5', alternative: "select( 'core/editor' ).getRenderingMode" },
		(select) => select(editorStore).getCurrentPostType() === 'vt_template',
	),
};
