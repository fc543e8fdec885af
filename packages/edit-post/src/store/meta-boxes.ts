import {
	type Registry,
	type ThunkArgs,
	combineReducers,
	createRegistrySelector,
	createSelector,
} from '@veltrane/data';
import { store as editorStore } from '@veltrane/editor/store';
import { apiFetch } from '@veltrane/fetch';
import { addFilter } from '@veltrane/hooks';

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

/** A box takes the place of the one with its id; new ones come last. */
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
	/** Whether the user has left one of its boxes switched on. */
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

/** What the scripts of a page with such boxes have put there. */
const page = globalThis as {
	_vtMetaBoxUrl?: string;
	postboxes?: { page?: string; add_postbox_toggles: (postType: string) => void };
	classicEditor?: { triggerSave: () => void };
};

/** Where a location's boxes stand: in the editor once it shows them, in the page before. */
function getMetaBoxContainer(location: string): Element | null {
	const name = CSS.escape(location);
	return (
		document.querySelector(`.edit-post-meta-boxes-area.is-${name} .metabox-location-${name}`) ??
		document.querySelector(`#metaboxes .metabox-location-${name}`)
	);
}

/** The site takes what is missing from the form as switched off, so these come along from the post. */
const POST_FIELDS = {
	comment_status: 'comment_status',
	ping_status: 'ping_status',
	sticky: 'sticky',
	post_author: 'author',
};

function collectForms(registry: Registry, locations: readonly string[]): FormData {
	const body = new FormData();
	const places = [
		document.querySelector('.metabox-base-form'),
		...locations.map(getMetaBoxContainer),
	];
	for (const place of places) {
		const form = place instanceof HTMLFormElement ? place : place?.querySelector('form');
		new FormData(form ?? undefined).forEach((value, name) => body.append(name, value));
	}
	const post = registry.select(editorStore).getCurrentPost();
	for (const [name, field] of Object.entries(POST_FIELDS)) {
		if (post[field]) {
			body.append(name, post[field]);
		}
	}
	return body;
}

type Args = ThunkArgs<typeof metaBoxSelectors, object>;

const metaBoxUpdatesSuccess = (): Action => ({ type: 'META_BOX_UPDATES_SUCCESS' });
const metaBoxUpdatesFailure = (): Action => ({ type: 'META_BOX_UPDATES_FAILURE' });

/** Sends the forms of all boxes to the site, as one. Never rejects. */
const requestMetaBoxUpdates =
	() =>
	async ({ select, dispatch, registry }: Args): Promise<void> => {
		dispatch<Action>({ type: 'REQUEST_META_BOX_UPDATES' });
		try {
			page.classicEditor?.triggerSave();
			const body = collectForms(registry, select.getActiveMetaBoxLocations());
			await apiFetch({ url: page._vtMetaBoxUrl, method: 'POST', body, parse: false });
			dispatch(metaBoxUpdatesSuccess());
		} catch {
			dispatch(metaBoxUpdatesFailure());
		}
	};

/** Has the boxes saved with the post from now on; does nothing until a post is open, and a second time. */
const initializeMetaBoxes =
	() =>
	({ select, dispatch, registry }: Args): void => {
		const editor = registry.select(editorStore);
		if (select.areMetaBoxesInitialized() || !editor.__unstableIsEditorReady()) {
			return;
		}
		const postType = editor.getCurrentPostType()!;
		if (page.postboxes?.page !== postType) {
			page.postboxes?.add_postbox_toggles(postType);
		}
		addFilter(
			'editor.__unstableSavePost',
			'core/edit-post/save-metaboxes',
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
