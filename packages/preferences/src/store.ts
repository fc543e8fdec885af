import { createStore, register, type PrivateParts, type ThunkArgs } from '@veltrane/data';
import { deprecated } from '@veltrane/deprecated';
import { unlock } from './lock-unlock';

/** The values of preferences by scope and name. */
export type Preferences = Readonly<Record<string, Readonly<Record<string, unknown>>>>;

type MaybePreferences = Preferences | null | undefined;

/** A storage that keeps preferences after the runtime has ended. */
export interface PersistenceLayer {
	/** Returns the stored preferences. Returns null or undefined if nothing was stored yet. */
	get: () => MaybePreferences | Promise<MaybePreferences>;
	/** Stores the preferences of all scopes. Called after each change. */
	set: (preferences: Preferences) => void;
}

interface State {
	readonly preferences: Preferences;
	/** The values that apply if the user hasn't chosen any. */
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
			// If the storage is full, the user loses a convenience, but never the change itself.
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

/** Replaces all values with those from the layer, and stores later changes there. */
const setPersistenceLayer =
	(persistenceLayer: PersistenceLayer) =>
	async ({ dispatch }: Args): Promise<void> => {
		const persistedData = (await persistenceLayer.get()) ?? {};
		dispatch<Action>({ type: 'SET_PERSISTENCE_LAYER', persistenceLayer, persistedData });
	};

/**
 * The names of preferences that the post editor and the site editor used to keep separately. The scope "core"
 * now has them for both.
 */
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

/** Returns the chosen value for the name, or else the default. */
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
	// Each use is reported only once, because views read preferences at every rendering.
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

/** The user's preferences for the editor itself. */
export const store = createStore('core/preferences', {
	reducer,
	actions: { set, setDefaults, toggle, setPersistenceLayer },
	selectors,
});
unlock<PrivateParts>(store).registerPrivateSelectors(privateSelectors);

register(store);
