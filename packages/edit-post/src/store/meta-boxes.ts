import {
	type ThunkArgs,
	combineReducers,
	createRegistrySelector,
	createSelector,
} from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor/store';
import { addFilter, removeFilter } from '@veltrane/hooks';
import { addToggles, sendForms } from './on-demand';

/** A form that a site's page adds to the editor. */
export interface MetaBox {
	readonly id: string;
	readonly [field: string]: unknown;
}

type Locations = Readonly<Record<string, readonly MetaBox[]>>;

type Action =
	| { type: 'REQUEST_META_BOX_UPDATES' | 'META_BOX_UPDATES_SUCCESS' | 'META_BOX_UPDATES_FAILURE' }
	| { type: 'SET_META_BOXES_PER_LOCATIONS'; metaBoxesPerLocation: Locations }
	| { type: 'META_BOXES_INITIALIZED' };

/** Returns both lists as one. A given box replaces the known one with the same id, and new boxes come last. */
const mergeBoxes = (known: readonly MetaBox[] = [], given: readonly MetaBox[]) => [
	...new Map([...known, ...given].map((box) => [box.id, box])).values(),
];

const metaBoxes = combineReducers({
	isSaving: (state: boolean = false, { type }: Action) =>
		type === 'REQUEST_META_BOX_UPDATES' ||
		(state && type !== 'META_BOX_UPDATES_SUCCESS' && type !== 'META_BOX_UPDATES_FAILURE'),
	locations(state: Locations = {}, action: Action): Locations {
		if (action.type !== 'SET_META_BOXES_PER_LOCATIONS') {
			return state;
		}
		const changed = Object.entries(action.metaBoxesPerLocation).map(([location, boxes]) => [
			location,
			mergeBoxes(state[location], boxes),
		]);
		return { ...state, ...Object.fromEntries(changed) };
	},
	initialized: (state: boolean = false, { type }: Action) =>
		state || type === 'META_BOXES_INITIALIZED',
});

export const reducer = combineReducers({ metaBoxes });
export type State = ReturnType<typeof reducer>;

const getMetaBoxesPerLocation = (state: State, location: string): readonly MetaBox[] | undefined =>
	state.metaBoxes.locations[location];

const isMetaBoxLocationActive = (state: State, location: string): boolean =>
	Boolean(getMetaBoxesPerLocation(state, location)?.length);

const getActiveMetaBoxLocations = createSelector(
	(state: State): readonly string[] =>
		Object.keys(state.metaBoxes.locations).filter((name) => isMetaBoxLocationActive(state, name)),
	(state) => [state.metaBoxes.locations],
);

export const metaBoxSelectors = {
	getMetaBoxesPerLocation,
	isMetaBoxLocationActive,
	getActiveMetaBoxLocations,
	hasMetaBoxes: (state: State): boolean => getActiveMetaBoxLocations(state).length > 0,
	/** Whether the user has left at least one of the location's boxes switched on. */
	isMetaBoxLocationVisible: createRegistrySelector(
		(select) =>
			(state: State, location: string): boolean =>
				(getMetaBoxesPerLocation(state, location) ?? []).some(({ id }) =>
					select(editorStore).isEditorPanelEnabled(`meta-box-${id}`),
				),
	),
	getAllMetaBoxes: createSelector(
		(state: State): readonly MetaBox[] => Object.values(state.metaBoxes.locations).flat(),
		(state) => [state.metaBoxes.locations],
	),
	isSavingMetaBoxes: (state: State): boolean => state.metaBoxes.isSaving,
	areMetaBoxesInitialized: (state: State): boolean => state.metaBoxes.initialized,
};

type Args = ThunkArgs<typeof metaBoxSelectors, object>;

const metaBoxUpdatesSuccess = (): Action => ({ type: 'META_BOX_UPDATES_SUCCESS' });
const metaBoxUpdatesFailure = (): Action => ({ type: 'META_BOX_UPDATES_FAILURE' });

/** Sends the forms of all boxes to the site, in one request. Never rejects. */
const requestMetaBoxUpdates =
	() =>
	async ({ select, dispatch, registry }: Args): Promise<void> => {
		dispatch<Action>({ type: 'REQUEST_META_BOX_UPDATES' });
		try {
			await sendForms(registry, select.getActiveMetaBoxLocations());
			dispatch(metaBoxUpdatesSuccess());
		} catch {
			dispatch(metaBoxUpdatesFailure());
		}
	};

const SAVE_FILTER = ['editor.__unstableSavePost', 'core/edit-post/save-metaboxes'] as const;

/**
 * Lets the boxes be saved with the post from now on. Does nothing as long as no post is open, or if called
 * again.
 */
const initializeMetaBoxes =
	() =>
	({ select, dispatch, registry }: Args): void => {
		const editor = registry.select(editorStore);
		if (select.areMetaBoxesInitialized() || !editor.__unstableIsEditorReady()) {
			return;
		}
		addToggles(editor.getCurrentPostType()!);
		// The filter of an editor that was open before would send the page's forms again, with fields of that
		// editor's post.
		removeFilter(...SAVE_FILTER);
		addFilter(
			...SAVE_FILTER,
			async (saving: Promise<unknown>, { isAutosave }: { isAutosave?: boolean }) => {
				await saving;
				if (!isAutosave && select.hasMetaBoxes()) {
					await dispatch(requestMetaBoxUpdates());
				}
			},
		);
		dispatch<Action>({ type: 'META_BOXES_INITIALIZED' });
	};

export const metaBoxActions = {
	setAvailableMetaBoxesPerLocation: (metaBoxesPerLocation: Locations): Action => ({
		type: 'SET_META_BOXES_PER_LOCATIONS',
		metaBoxesPerLocation,
	}),
	initializeMetaBoxes,
	requestMetaBoxUpdates,
	metaBoxUpdatesSuccess,
	metaBoxUpdatesFailure,
};
