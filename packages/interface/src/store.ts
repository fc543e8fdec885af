import { type ThunkArgs, createRegistrySelector, createStore, register } from '@veltrane/data';
import { deprecated } from '@veltrane/deprecated';
import { store as preferencesStore } from '@veltrane/preferences';
import { normalizeComplementaryAreaName, normalizeComplementaryAreaScope } from './names';

interface State {
	/** The area that was chosen last in each scope. Whether it is shown is a preference. */
	readonly complementaryAreas: Readonly<Record<string, string>>;
	readonly activeModal: string | null;
}

type Action =
	| {
			type: 'SET_DEFAULT_COMPLEMENTARY_AREA' | 'ENABLE_COMPLEMENTARY_AREA';
			scope: string;
			area: string;
	  }
	| { type: 'OPEN_MODAL'; name: string }
	| { type: 'CLOSE_MODAL' };

const initialState: State = { complementaryAreas: {}, activeModal: null };

function reducer(state: State = initialState, action: Action): State {
	switch (action.type) {
		case 'SET_DEFAULT_COMPLEMENTARY_AREA':
		case 'ENABLE_COMPLEMENTARY_AREA': {
			const { type, scope, area } = action;
			const current = state.complementaryAreas[scope];
			if (current === area || (current && type === 'SET_DEFAULT_COMPLEMENTARY_AREA')) {
				return state;
			}
			return { ...state, complementaryAreas: { ...state.complementaryAreas, [scope]: area } };
		}
		case 'OPEN_MODAL':
			return { ...state, activeModal: action.name };
		case 'CLOSE_MODAL':
			return { ...state, activeModal: null };
		default:
			return state;
	}
}

const normalize = (scope: string, area: string) => {
	const normalized = normalizeComplementaryAreaScope(scope);
	return { scope: normalized, area: normalizeComplementaryAreaName(normalized, area) };
};

type Args = ThunkArgs<typeof selectors, object>;
type Pins = Readonly<Record<string, boolean>> | undefined;

const VISIBLE = 'isComplementaryAreaVisible';

function showArea({ registry }: Args, scope: string, isVisible: boolean): void {
	if (Boolean(registry.select(preferencesStore).get(scope, VISIBLE)) !== isVisible) {
		registry.dispatch(preferencesStore).set(scope, VISIBLE, isVisible);
	}
}

const pin =
	(isPinned: boolean) =>
	(givenScope: string, item: string) =>
	({ registry }: Args): void => {
		if (!item) {
			return;
		}
		const { scope, area } = normalize(givenScope, item);
		const pins = registry.select(preferencesStore).get(scope, 'pinnedItems') as Pins;
		if (!isPinned || pins?.[area] !== true) {
			registry.dispatch(preferencesStore).set(scope, 'pinnedItems', { ...pins, [area]: isPinned });
		}
	};

const FEATURES = { since: '6.0' };

const actions = {
	/** Chooses an area if the scope has none yet, without showing it. */
	setDefaultComplementaryArea: (scope: string, area: string): Action => ({
		type: 'SET_DEFAULT_COMPLEMENTARY_AREA',
		...normalize(scope, area),
	}),

	enableComplementaryArea:
		(givenScope: string, givenArea: string) =>
		(args: Args): void => {
			if (givenArea) {
				const { scope, area } = normalize(givenScope, givenArea);
				showArea(args, scope, true);
				args.dispatch<Action>({ type: 'ENABLE_COMPLEMENTARY_AREA', scope, area });
			}
		},

	disableComplementaryArea:
		(scope: string) =>
		(args: Args): void =>
			showArea(args, normalizeComplementaryAreaScope(scope), false),

	pinItem: pin(true),
	unpinItem: pin(false),

	openModal: (name: string): Action => ({ type: 'OPEN_MODAL', name }),
	closeModal: (): Action => ({ type: 'CLOSE_MODAL' }),

	toggleFeature:
		(scope: string, featureName: string) =>
		({ registry }: Args): void => {
			deprecated(`dispatch( 'core/interface' ).toggleFeature`, {
				...FEATURES,
				alternative: `dispatch( 'core/preferences' ).toggle`,
			});
			registry.dispatch(preferencesStore).toggle(scope, featureName);
		},
	setFeatureValue:
		(scope: string, featureName: string, value: unknown) =>
		({ registry }: Args): void => {
			deprecated(`dispatch( 'core/interface' ).setFeatureValue`, {
				...FEATURES,
				alternative: `dispatch( 'core/preferences' ).set`,
			});
			registry.dispatch(preferencesStore).set(scope, featureName, Boolean(value));
		},
	setFeatureDefaults:
		(scope: string, defaults: Readonly<Record<string, unknown>>) =>
		({ registry }: Args): void => {
			deprecated(`dispatch( 'core/interface' ).setFeatureDefaults`, {
				...FEATURES,
				alternative: `dispatch( 'core/preferences' ).setDefaults`,
			});
			registry.dispatch(preferencesStore).setDefaults(scope, defaults);
		},
};

const selectors = {
	/** Returns the area that is shown, null if it was closed, or undefined if none was ever opened. */
	getActiveComplementaryArea: createRegistrySelector(
		(select) =>
			(state: State, givenScope: string): string | null | undefined => {
				const scope = normalizeComplementaryAreaScope(givenScope);
				const isVisible = select(preferencesStore).get(scope, VISIBLE);
				if (isVisible === undefined) {
					return undefined;
				}
				return isVisible ? state.complementaryAreas[scope] : null;
			},
	),

	isComplementaryAreaLoading: createRegistrySelector(
		(select) =>
			(state: State, givenScope: string): boolean => {
				const scope = normalizeComplementaryAreaScope(givenScope);
				return (
					Boolean(select(preferencesStore).get(scope, VISIBLE)) && !state.complementaryAreas[scope]
				);
			},
	),

	/** Whether the item is in the toolbar. That is true until the user unpins it. */
	isItemPinned: createRegistrySelector(
		(select) =>
			(_state: State, givenScope: string, item: string): boolean => {
				const { scope, area } = normalize(givenScope, item);
				return (select(preferencesStore).get(scope, 'pinnedItems') as Pins)?.[area] ?? true;
			},
	),

	isFeatureActive: createRegistrySelector(
		(select) =>
			(_state: State, scope: string, featureName: string): boolean => {
				deprecated(`select( 'core/interface' ).isFeatureActive( scope, featureName )`, {
					...FEATURES,
					alternative: `select( 'core/preferences' ).get( scope, featureName )`,
				});
				return Boolean(select(preferencesStore).get(scope, featureName));
			},
	),

	isModalActive: (state: State, name: string): boolean => state.activeModal === name,
};

/** The chosen side area of each scope, and the open dialog. */
export const store = createStore('core/interface', { reducer, actions, selectors });

register(store);
