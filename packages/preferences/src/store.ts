import { createStore, register, type PrivateParts, type ThunkArgs } from '@veltrane/data';
import { deprecated } from '@veltrane/deprecated';
import { unlock } from './lock-unlock';

/** Values by scope and name. */
export type Preferences = Readonly<Record<string, Readonly<Record<string, unknown>>>>;

type MaybePreferences = Preferences | null | undefined;

/** Keeps preferences beyond the life of the runtime. */
export interface PersistenceLayer {
	/** Gives nothing as long as nothing was kept. */
	get: () => MaybePreferences | Promise<MaybePreferences>;
	/** Gets the preferences of every scope after each change. */
	set: (preferences: Preferences) => void;
}

interface State {
	readonly preferences: Preferences;
	/** What counts where nothing was chosen. */
	readonly defaults: Preferences;
	readonly layer?: PersistenceLayer;
}

type Action =
	| { type: 'SET_PREFERENCE_VALUE'; scope: string; name: string; value: unknown }
	| { type: 'SET_PREFERENCE_DEFAULTS'; scope: string; defaults: Readonly<Record<string, unknown>> }
	| {
			type: 'SET_PERSISTENCE_LAYER';
			persistenceLayer: PersistenceLayer;
			persistedData: Preferences;
	  };

function reducer(state: State = { preferences: {}, defaults: {} }, action: Action): State {
	switch (action.type) {
		case 'SET_PREFERENCE_VALUE': {
			const { scope, name, value } = action;
			return { ...state, preferences: withValues(state.preferences, scope, { [name]: value }) };
		}
		case 'SET_PREFERENCE_DEFAULTS':
			return { ...state, defaults: withValues(state.defaults, action.scope, action.defaults) };
		case 'SET_PERSISTENCE_LAYER':
			return { ...state, layer: action.persistenceLayer, preferences: action.persistedData };
		default:
			return state;
	}
}

const withValues = (all: Preferences, scope: string, values: Preferences[string]): Preferences => ({
	...all,
	[scope]: { ...all[scope], ...values },
});

type Args = ThunkArgs<typeof selectors & typeof privateSelectors, { set: typeof set }>;

const set =
	(scope: string, name: string, value: unknown) =>
	({ select, dispatch }: Args): void => {
		dispatch<Action>({ type: 'SET_PREFERENCE_VALUE', scope, name, value });
		try {
			select.getPersistenceLayer()?.set(select.getPreferences());
		} catch {
			// A full storage costs the user a convenience, never the change itself.
		}
	};

const setDefaults = (scope: string, defaults: Readonly<Record<string, unknown>>): Action => ({
	type: 'SET_PREFERENCE_DEFAULTS',
	scope,
	defaults,
});

const toggle =
	(scope: string, name: string) =>
	({ select, dispatch }: Args): void => {
		dispatch.set(scope, name, !select.get(scope, name));
	};

/** Takes over what the layer holds, in place of all values so far, and hands it later changes. */
const setPersistenceLayer =
	(persistenceLayer: PersistenceLayer) =>
	async ({ dispatch }: Args): Promise<void> => {
		const persistedData = (await persistenceLayer.get()) ?? {};
		dispatch<Action>({ type: 'SET_PERSISTENCE_LAYER', persistenceLayer, persistedData });
	};

/** Names that used to be kept by the post editor and the site editor each for itself. */
const sharedNames = new Set([
	'allowRightClickOverrides',
	'distractionFree',
	'editorMode',
	'fixedToolbar',
	'focusMode',
	'hiddenBlockTypes',
	'inactivePanels',
	'keepCaretInsideBlock',
	'mostUsedBlocks',
	'openPanels',
	'showBlockBreadcrumbs',
	'showIconLabels',
	'showListViewByDefault',
	'isPublishSidebarEnabled',
	'isComplementaryAreaVisible',
	'pinnedItems',
]);
const formerScopes = new Set(['core/edit-post', 'core/edit-site']);

/** The value chosen for the name, else its default, else nothing. */
function get(state: State, scope: string, name: string): unknown {
	const isMoved = formerScopes.has(scope) && sharedNames.has(name);
	if (isMoved) {
		reportMoved(scope, name);
	}
	const current = isMoved ? 'core' : scope;
	const value = state.preferences[current]?.[name];
	return value === undefined ? state.defaults[current]?.[name] : value;
}

const reported = new Set<string>();

function reportMoved(scope: string, name: string): void {
	const read = (from: string) => `vt.data.select( 'core/preferences' ).get( '${from}', '${name}' )`;
	// Views read preferences at every render.
	const key = `${scope} ${name}`;
	if (!reported.has(key)) {
		reported.add(key);
		deprecated(read(scope), { since: '6.5', alternative: read('core') });
	}
}

const selectors = { get };
const privateSelectors = {
	getPreferences: (state: State) => state.preferences,
	getPersistenceLayer: (state: State) => state.layer,
};

/** What the user chose about the editor itself. */
export const store = createStore('core/preferences', {
	reducer,
	actions: { set, setDefaults, toggle, setPersistenceLayer },
	selectors,
});
unlock<PrivateParts>(store).registerPrivateSelectors(privateSelectors);

register(store);
