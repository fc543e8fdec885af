import { createStore, register } from '@veltrane/data';
import { readGlobal } from '../../site/globals';
import { type ZephraData, getZephraData, isSimpleSite } from '../../site/initial-state';
import {
	type ModuleStatus,
	controls,
	fetchZephraModules,
	updateZephraModuleStatus,
} from './controls';

export const ZEPHRA_MODULES_STORE_ID = 'zephra-modules';

export const SET_ZEPHRA_MODULES = 'SET_ZEPHRA_MODULES';
export const SET_MODULE_UPDATING = 'SET_MODULE_UPDATING';

type Modules = NonNullable<ZephraData['modules']>;

interface State {
	isLoading: boolean;
	isUpdating: Readonly<Record<string, boolean>>;
	data: Modules;
}

type Action =
	| { type: typeof SET_ZEPHRA_MODULES; options: Partial<State> }
	| { type: typeof SET_MODULE_UPDATING; name: string; isUpdating: boolean };

const INITIAL: State = {
	isLoading: false,
	isUpdating: {},
	data: {
		...(readGlobal<{ getModules?: Modules }>('Initial_State')?.getModules ??
			getZephraData()?.modules),
	},
};

function reducer(state = INITIAL, action: Action): State {
	switch (action.type) {
		case SET_ZEPHRA_MODULES:
			return { ...state, ...action.options };
		case SET_MODULE_UPDATING:
			return { ...state, isUpdating: { ...state.isUpdating, [action.name]: action.isUpdating } };
		default:
			return state;
	}
}

const selectors = {
	getZephraModules: (state: State): Modules => state.data,
	/** On a simple site, all modules are active. */
	isModuleActive: (state: State, name: string): boolean =>
		isSimpleSite() || (state.data[name]?.activated ?? false),
	areModulesLoading: (state: State): boolean => state.isLoading,
	isModuleUpdating: (state: State, name: string): boolean => state.isUpdating[name] ?? false,
};

const setZephraModules = (options: Partial<State>): Action => ({
	type: SET_ZEPHRA_MODULES,
	options,
});

const setModuleUpdating = (name: string, isUpdating: boolean): Action => ({
	type: SET_MODULE_UPDATING,
	name,
	isUpdating,
});

/** An action that sends requests to the site, and returns whether they succeeded. */
type Attempt = Generator<unknown, boolean, Modules | null>;

function* loadModules(): Attempt {
	try {
		const data = yield fetchZephraModules();
		if (data) {
			yield setZephraModules({ data });
		}
		return true;
	} catch {
		return false;
	}
}

const actions = {
	setZephraModules,

	*updateZephraModuleStatus(settings: ModuleStatus): Attempt {
		yield setModuleUpdating(settings.name, true);
		try {
			yield updateZephraModuleStatus(settings);
			return yield* loadModules();
		} catch {
			return false;
		} finally {
			yield setModuleUpdating(settings.name, false);
		}
	},

	*fetchModules(): Attempt {
		if (isSimpleSite()) {
			return true;
		}
		yield setZephraModules({ isLoading: true });
		const hasCome = yield* loadModules();
		yield setZephraModules({ isLoading: false });
		return hasCome;
	},
};

/** The store for the site's modules, which are features that the plug-in can switch on and off. */
export const store = createStore(ZEPHRA_MODULES_STORE_ID, {
	reducer,
	selectors,
	actions,
	controls,
	resolvers: { getZephraModules: loadModules },
});

register(store);
