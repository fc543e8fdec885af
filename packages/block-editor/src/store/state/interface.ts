/*
 * Holds small, independent reducers for the state of the editor's interface, such as dragging,
 * modes, highlights and prompts. Each handles a few actions and returns its present state for the
 * others, which lets the combined reducer see that nothing changed. State is never changed in
 * place: objects, arrays and maps are copied before an entry is set or removed. Some reducers also
 * react to actions on blocks, so that they don't hold on to entries of blocks that are gone.
 */
import { isShallowEqual } from '@veltrane/is-shallow-equal';
import type { Action } from './actions';
import { ROOT } from './block-tree';
import type {
	BlockEditingMode,
	BlockListSettings,
	BlockRemovalRule,
	EditorMode,
	InserterMediaCategory,
	InsertionPoint,
	RemovalPrompt,
	StyleOverride,
} from './types';

/**
 * The state is undefined on the first call, where the default value of the parameter supplies the
 * initial state.
 */
type Reducer<State> = (state: State | undefined, action: Action) => State;

/** Makes a reducer for a flag that one action sets and another one clears. */
const flag =
	(on: Action['type'], off: Action['type']): Reducer<boolean> =>
	(state = false, action) =>
		action.type === on ? true : action.type === off ? false : state;

/**
 * Copies the map even if the key has this value already, so the result is always a new object. An
 * existing key keeps its place in the map's order.
 */
const withEntry = <Value>(
	map: ReadonlyMap<string, Value>,
	key: string,
	value: Value,
): ReadonlyMap<string, Value> => new Map(map).set(key, value);

/**
 * Returns a new map even if the key is missing.
 */
function withoutEntry<Value>(
	map: ReadonlyMap<string, Value>,
	key: string,
): ReadonlyMap<string, Value> {
	const next = new Map(map);
	next.delete(key);
	return next;
}

export const isDragging = flag('START_DRAGGING', 'STOP_DRAGGING');
export const isTyping = flag('START_TYPING', 'STOP_TYPING');
export const isBlockInterfaceHidden = flag('HIDE_BLOCK_INTERFACE', 'SHOW_BLOCK_INTERFACE');
export const isMultiSelecting = flag('START_MULTI_SELECT', 'STOP_MULTI_SELECT');

/**
 * One shared empty list, so that stopping a drag that never began returns the same object. It is
 * frozen because several reducers use it as their state, and a push into it would show up in all
 * of them.
 */
const NONE: readonly never[] = Object.freeze([]);

export const draggedBlocks: Reducer<readonly string[]> = (state = NONE, action) => {
	switch (action.type) {
		case 'START_DRAGGING_BLOCKS':
			// The array of the action becomes the state itself, so the dispatcher must not change
			// it afterwards.
			return action.clientIds;
		case 'STOP_DRAGGING_BLOCKS':
			return NONE;
		default:
			return state;
	}
};

/**
 * Despite the action's name, nothing is flipped here: the action says which value to take.
 */
export const isSelectionEnabled: Reducer<boolean> = (state = true, action) =>
	action.type === 'TOGGLE_SELECTION' ? action.isSelectionEnabled : state;

export const blocksMode: Reducer<Readonly<Record<string, 'visual' | 'html'>>> = (
	state = {},
	action,
) =>
	action.type === 'TOGGLE_BLOCK_MODE'
		? { ...state, [action.clientId]: state[action.clientId] === 'html' ? 'visual' : 'html' }
		: state;

export const blockListSettings: Reducer<Readonly<Record<string, BlockListSettings>>> = (
	state = {},
	action,
) => {
	switch (action.type) {
		case 'REPLACE_BLOCKS':
		case 'REMOVE_BLOCKS': {
			// The settings of a block that is replaced by one with the same id are kept: the block's view
			// stays mounted, and wouldn't store the settings again.
			const kept = action.type === 'REPLACE_BLOCKS' ? action.blocks : [];
			// Covers just the ids that the action names. Those without settings are skipped, so
			// that removing a plain block returns the same object.
			const gone = action.clientIds.filter(
				(clientId) => clientId in state && !kept.some((block) => block.clientId === clientId),
			);
			if (gone.length === 0) {
				return state;
			}
			const next = { ...state };
			for (const clientId of gone) {
				delete next[clientId];
			}
			return next;
		}
		case 'FORGET_BLOCK_LIST_SETTINGS':
			return {};
		case 'UPDATE_BLOCK_LIST_SETTINGS': {
			// The action takes either one id with its settings or an object of settings by id.
			// Both become the second form.
			const updates =
				typeof action.clientId === 'string'
					? { [action.clientId]: action.settings }
					: action.clientId;
			// Empty settings ask for removal, which is a change just if there is something to
			// remove. With `{ a: { x: 1 } }` stored, the updates `{ a: { x: 1 }, b: null }` change
			// nothing and the state stays the same object. The comparison is shallow, so a nested
			// array that is built anew each time counts as a change.
			const changed = Object.entries(updates).filter(([clientId, settings]) =>
				settings ? !isShallowEqual(state[clientId], settings) : Boolean(state[clientId]),
			);
			if (changed.length === 0) {
				return state;
			}
			const next = { ...state };
			for (const [clientId, settings] of changed) {
				if (settings) {
					next[clientId] = settings;
				} else {
					delete next[clientId];
				}
			}
			return next;
		}
		default:
			return state;
	}
};

export const insertionPoint: Reducer<InsertionPoint | null> = (state = null, action) => {
	switch (action.type) {
		case 'SHOW_INSERTION_POINT': {
			// The action's type is left out, so that the state describes nothing but the point. An
			// equal point keeps the old object, which lets the same point be shown repeatedly
			// without a new state.
			const { type: _type, ...point } = action;
			return isShallowEqual(state, point) ? state : point;
		}
		case 'HIDE_INSERTION_POINT':
			return null;
		default:
			return state;
	}
};

export const template: Reducer<{ readonly isValid: boolean }> = (
	state = { isValid: true },
	action,
) => (action.type === 'SET_TEMPLATE_VALIDITY' ? { ...state, isValid: action.isValid } : state);

/** By block: the attributes of the last update, even if they changed nothing. */
export const lastBlockAttributesChange: Reducer<Readonly<Record<string, unknown>> | null> = (
	state = null,
	action,
) => {
	switch (action.type) {
		case 'UPDATE_BLOCK':
			// An update without attributes leaves the record of the previous update in place.
			return action.updates.attributes ? { [action.clientId]: action.updates.attributes } : state;
		case 'UPDATE_BLOCK_ATTRIBUTES': {
			const { attributes, uniqueByBlock } = action;
			// Replaces the whole record, so blocks of earlier updates disappear from it. Without
			// `uniqueByBlock`, `{ level: 2 }` for a and b is listed under both ids. With it, the
			// attributes are keyed by id and each block gets its own part.
			return Object.fromEntries(
				action.clientIds.map((id) => [id, uniqueByBlock ? attributes[id] : attributes]),
			);
		}
		default:
			return state;
	}
};

export const lastFocus: Reducer<unknown> = (state = false, action) =>
	action.type === 'LAST_FOCUS' ? action.lastFocus : state;

export const editorMode: Reducer<EditorMode> = (state = 'edit', action) => {
	// Inserting a block leaves the navigation mode, while the other modes stay.
	if (action.type === 'INSERT_BLOCKS' && state === 'navigation') {
		return 'edit';
	}
	return action.type === 'SET_EDITOR_MODE' ? action.mode : state;
};

export const hasBlockMovingClientId: Reducer<string | null> = (state = null, action) => {
	switch (action.type) {
		case 'SET_BLOCK_MOVING_MODE':
			return action.hasBlockMovingClientId;
		// Choosing an editor mode ends the moving of a block, whichever mode it is.
		case 'SET_EDITOR_MODE':
			return null;
		default:
			return state;
	}
};

export const expandedBlock: Reducer<string | null> = (state = null, action) => {
	if (action.type === 'SET_BLOCK_EXPANDED_IN_LIST_VIEW') {
		return action.clientId;
	}
	// Selecting the expanded block itself leaves it expanded.
	return action.type === 'SELECT_BLOCK' && action.clientId !== state ? null : state;
};

export const highlightedBlock: Reducer<string | null> = (state = null, action) => {
	if (action.type === 'TOGGLE_BLOCK_HIGHLIGHT') {
		if (action.isHighlighted) {
			return action.clientId;
		}
		// Just the highlighted block can clear the highlight. If a is highlighted, then b, a late
		// request to clear a leaves b highlighted.
		return state === action.clientId ? null : state;
	}
	return action.type === 'SELECT_BLOCK' && action.clientId !== state ? null : state;
};

export interface LastBlockInserted {
	readonly clientIds?: readonly string[];
	readonly source?: string;
}

export const lastBlockInserted: Reducer<LastBlockInserted> = (state = {}, action) => {
	switch (action.type) {
		case 'INSERT_BLOCKS':
		case 'REPLACE_BLOCKS':
			// Removing blocks by replacing them with nothing isn't an insertion, so the previous
			// record stays. The ids are those of the listed blocks, without their inner blocks.
			return action.blocks.length > 0
				? {
						clientIds: action.blocks.map((block) => block.clientId),
						source: action.meta?.source,
					}
				: state;
		case 'RESET_BLOCKS':
			return {};
		default:
			return state;
	}
};

export const temporarilyEditingAsBlocks: Reducer<string | undefined> = (state = '', action) =>
	action.type === 'SET_TEMPORARILY_EDITING_AS_BLOCKS' ? action.temporarilyEditingAsBlocks : state;

/**
 * Set by the same action as `temporarilyEditingAsBlocks`, so the two change together.
 */
export const temporarilyEditingFocusModeRevert: Reducer<unknown> = (state = '', action) =>
	action.type === 'SET_TEMPORARILY_EDITING_AS_BLOCKS' ? action.focusModeToRevert : state;

/**
 * Merges the updates, so blocks that they don't mention keep their last known visibility.
 */
export const blockVisibility: Reducer<Readonly<Record<string, boolean>>> = (state = {}, action) =>
	action.type === 'SET_BLOCK_VISIBILITY' ? { ...state, ...action.updates } : state;

export const blockEditingModes: Reducer<ReadonlyMap<string, BlockEditingMode>> = (
	state = new Map(),
	action,
) => {
	switch (action.type) {
		case 'SET_BLOCK_EDITING_MODE':
			// A missing id means the whole post, whose mode is stored under `ROOT`.
			return withEntry(state, action.clientId ?? ROOT, action.mode);
		case 'UNSET_BLOCK_EDITING_MODE':
			return withoutEntry(state, action.clientId ?? ROOT);
		case 'RESET_BLOCKS': {
			// The modes of single blocks go away with the blocks, but the mode of the post as a
			// whole outlives them.
			const mode = state.get(ROOT);
			return mode ? new Map([[ROOT, mode]]) : new Map();
		}
		default:
			return state;
	}
};

export const styleOverrides: Reducer<ReadonlyMap<string, StyleOverride>> = (
	state = new Map(),
	action,
) => {
	switch (action.type) {
		case 'SET_STYLE_OVERRIDE':
			return withEntry(state, action.id, action.style);
		case 'DELETE_STYLE_OVERRIDE':
			return withoutEntry(state, action.id);
		default:
			return state;
	}
};

export const removalPromptData: Reducer<RemovalPrompt | false> = (state = false, action) => {
	switch (action.type) {
		case 'DISPLAY_BLOCK_REMOVAL_PROMPT': {
			const { clientIds, selectPrevious, message } = action;
			// Picks the fields one by one, so that the action's type doesn't end up in the state.
			// False means that no prompt is shown.
			return { clientIds, selectPrevious, message };
		}
		case 'CLEAR_BLOCK_REMOVAL_PROMPT':
			return false;
		default:
			return state;
	}
};

export const blockRemovalRules: Reducer<readonly BlockRemovalRule[] | false> = (
	state = false,
	action,
) => (action.type === 'SET_BLOCK_REMOVAL_RULES' ? action.rules : state);

/**
 * A missing id closes the menu. It is stored as null, so the state doesn't become undefined.
 */
export const openedBlockSettingsMenu: Reducer<string | null> = (state = null, action) =>
	action.type === 'SET_OPENED_BLOCK_SETTINGS_MENU' ? (action.clientId ?? null) : state;

export const registeredInserterMediaCategories: Reducer<readonly InserterMediaCategory[]> = (
	state = NONE,
	action,
) => (action.type === 'REGISTER_INSERTER_MEDIA_CATEGORY' ? [...state, action.category] : state);
