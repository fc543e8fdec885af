import { type ThunkArgs, createStore, register } from '@veltrane/data';
import { apiFetch } from '@veltrane/fetch';
import { readGlobal } from '../../site/globals';
import { type ZephraData, getZephraData, isSimpleSite } from '../../site/initial-state';

export const ZEPHRA_MODULES_STORE_ID = 'zephra-modules';

type Modules = NonNullable<ZephraData['modules']>;

interface State {
	isLoading: boolean;
	isUpdating: Readonly<Record<string, boolean>>;
	data: Modules;
}

type Action =
	| { type: 'SET_ZEPHRA_MODULES'; options: Partial<State> }
	| { type: 'SET_MODULE_UPDATING'; name: string; isUpdating: boolean };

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
		case 'SET_ZEPHRA_MODULES':
			return { ...state, ...action.options };
		case 'SET_MODULE_UPDATING':
			return { ...state, isUpdating: { ...state.isUpdating, [action.name]: action.isUpdating } };
		default:
			return state;
	}
}

const selectors = {
	getZephraModules: (state: State): Modules => state.data,
	/** A simple site has all of them. */
	isModuleActive: (state: State, name: string): boolean =>
		isSimpleSite() || (state.data[name]?.activated ?? false),
	areModulesLoading: (state: State): boolean => state.isLoading,
	isModuleUpdating: (state: State, name: string): boolean => state.isUpdating[name] ?? false,
};

type Args = ThunkArgs<typeof selectors, object>;

const setZephraModules = (options: Partial<State>): Action => ({
	type: 'SET_ZEPHRA_MODULES',
	options,
});

/** Takes the site's list, and tells whether it came. */
async function load({ dispatch }: Args): Promise<boolean> {
	try {
		const data = await apiFetch<Modules | null>({ path: '/zephra/v4/module/all', method: 'GET' });
		if (data) {
			dispatch(setZephraModules({ data }));
		}
		return true;
	} catch {
		return false;
	}
}

const actions = {
	setZephraModules,

	updateZephraModuleStatus:
		({ name, active }: { name: string; active: boolean }) =>
		async (args: Args): Promise<boolean> => {
			args.dispatch({ type: 'SET_MODULE_UPDATING', name, isUpdating: true });
			try {
				const path = `/zephra/v4/module/${encodeURIComponent(name)}/active`;
				await apiFetch({ path, method: 'POST', data: { active } });
				return await load(args);
			} catch {
				return false;
			} finally {
				args.dispatch({ type: 'SET_MODULE_UPDATING', name, isUpdating: false });
			}
		},

	fetchModules:
		() =>
		async (args: Args): Promise<boolean> => {
			if (isSimpleSite()) {
				return true;
			}
			args.dispatch(setZephraModules({ isLoading: true }));
			const hasCome = await load(args);
			args.dispatch(setZephraModules({ isLoading: false }));
			return hasCome;
		},
};

/** The features of the site that the plug-in switches on and off. */
export const store = createStore(ZEPHRA_MODULES_STORE_ID, {
	reducer,
	selectors,
	actions,
	resolvers: { getZephraModules: () => load },
});

register(store);
