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
	/** Whether a pattern is being edited, by the client id of the block that shows it. */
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

/** Saves a pattern and returns its record, or undefined if saving fails. */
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
	/** Sets whether the pattern that a block shows can be edited within the post. */
	setEditingPattern: (clientId: string, isEditing: boolean): Action => ({
		type: 'SET_EDITING_PATTERN',
		clientId,
		isEditing,
	}),

	createPattern,

	/**
	 * Reads a pattern from a file and saves it on the site, as `createPattern` does. If the file contains no
	 * pattern, rejects without saving anything.
	 */
	createPatternFromFile:
		(file: { text(): Promise<string> }, categories?: readonly number[]) =>
		async (args: Args): Promise<EntityRecord | undefined> => {
			const { title, syncStatus, content } = readPatternFile(await file.text());
			return createPattern(title, syncStatus, content, categories)(args);
		},

	/** Replaces a synced pattern with ordinary blocks that have the same content. */
	convertSyncedPatternToStatic:
		(clientId: string) =>
		({ registry }: Args): void => {
			const { getBlockAttributes, getBlocks } = registry.select(blockEditorStore);
			const overrides = (getBlockAttributes(clientId)?.content ?? {}) as Overrides;
			const copies = copyWithOverrides(getBlocks(clientId), overrides);
			// Until the pattern's blocks have arrived, there is nothing to replace the pattern with.
			if (copies.length === 0) return;
			registry.dispatch(blockEditorStore).replaceBlocks(clientId, copies);
		},
};

/** The selectors and actions that `unlock` returns for this store. */
export type PrivateSelect = BoundSelectors<typeof privateSelectors>;
export type PrivateDispatch = BoundActions<typeof privateActions>;

/** The options of the store, for registries that need an instance of their own. */
export const storeConfig = { reducer };

/**
 * Records which patterns are being edited within a post, and creates patterns. All its selectors and actions
 * are private.
 */
export const store = createStore(STORE_NAME, storeConfig);

const privateParts = unlock<PrivateParts>(store);
privateParts.registerPrivateSelectors(privateSelectors);
privateParts.registerPrivateActions(privateActions);

register(store);
