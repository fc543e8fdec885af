import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { type EntityRecord, store as coreStore } from '@veltrane/core-data';
import {
	type BoundActions,
	type BoundSelectors,
	type PrivateParts,
	type ThunkArgs,
	createStore,
	register,
} from '@veltrane/data';
import { PATTERN_SYNC_TYPES, PATTERN_TYPES } from './constants';
import { unlock } from './lock-unlock';
import { type Overrides, copyWithOverrides } from './overrides';
import { readPatternFile } from './pattern-file';

const STORE_NAME = 'core/patterns';

interface State {
	/** By the client id of the block that shows the pattern. */
	isEditingPattern: Readonly<Record<string, boolean>>;
}

interface Action {
	type: 'SET_EDITING_PATTERN';
	clientId: string;
	isEditing: boolean;
}

const reducer = (state: State = { isEditingPattern: {} }, action: Action): State =>
	action.type === 'SET_EDITING_PATTERN'
		? { isEditingPattern: { ...state.isEditingPattern, [action.clientId]: action.isEditing } }
		: state;

const privateSelectors = {
	isEditingPattern: (state: State, clientId: string): boolean | undefined =>
		state.isEditingPattern[clientId],
};

type Args = ThunkArgs<object, object>;

/** Saves a pattern and gives its record; nothing where that fails. */
const createPattern =
	(title: string, syncType: string | undefined, content: string, categories?: readonly number[]) =>
	async ({ registry }: Args): Promise<EntityRecord | undefined> =>
		registry.dispatch(coreStore).saveEntityRecord('postType', PATTERN_TYPES.user, {
			title,
			content,
			status: 'publish',
			...(syncType === PATTERN_SYNC_TYPES.unsynced && {
				meta: { vt_pattern_sync_status: syncType },
			}),
			vt_pattern_category: categories,
		});

const privateActions = {
	/** Lets a block that shows a pattern be edited in its place, or no longer. */
	setEditingPattern: (clientId: string, isEditing: boolean): Action => ({
		type: 'SET_EDITING_PATTERN',
		clientId,
		isEditing,
	}),

	createPattern,

	/** The same for the pattern in a file; rejects, with nothing saved, where the file holds none. */
	createPatternFromFile:
		(file: { text(): Promise<string> }, categories?: readonly number[]) =>
		async (args: Args): Promise<EntityRecord | undefined> => {
			const { title, syncStatus, content } = readPatternFile(await file.text());
			return createPattern(title, syncStatus, content, categories)(args);
		},

	/** Puts ordinary blocks in the place of a synced pattern; they say what it said there. */
	convertSyncedPatternToStatic:
		(clientId: string) =>
		({ registry }: Args): void => {
			const { getBlockAttributes, getBlocks } = registry.select(blockEditorStore);
			const overrides = (getBlockAttributes(clientId)?.content ?? {}) as Overrides;
			const copies = copyWithOverrides(getBlocks(clientId), overrides);
			// Until its blocks have arrived there is nothing to put in its place.
			if (copies.length === 0) return;
			registry.dispatch(blockEditorStore).replaceBlocks(clientId, copies);
		},
};

/** What `unlock` gives for the store's selectors and for its actions. */
export type PrivateSelect = BoundSelectors<typeof privateSelectors>;
export type PrivateDispatch = BoundActions<typeof privateActions>;

/** For registries that hold an instance of their own. */
export const storeConfig = { reducer };

/** Which patterns are edited in their places, and how patterns come to be. All of it is private. */
export const store = createStore(STORE_NAME, storeConfig);

const privateParts = unlock<PrivateParts>(store);
privateParts.registerPrivateSelectors(privateSelectors);
privateParts.registerPrivateActions(privateActions);

register(store);
