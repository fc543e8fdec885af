/*
 * Combines the reducers of the block editor into one state and adds a status that none of them
 * could compute alone. `reducer` first lets `reduceKeys` update the slices, then derives the
 * status of an automatic change by comparing the blocks and the selection before and after. That
 * comparison is by identity, so it depends on the slices returning the same object when nothing
 * changed. The settings and the usage counts of inserted blocks are reduced here as well.
 */
import { store as blocksStore } from '@veltrane/blocks';
import { combineReducers, select } from '@veltrane/data';
import { type BlockEditorSettings, PREFERENCES_DEFAULTS, SETTINGS_DEFAULTS } from '../settings';
import type { Action } from './actions';
import { type BlocksState, blocks } from './blocks';
import * as interfaceState from './interface';
import { initialPosition, selection } from './selection';
import type { InsertUsage, Preferences } from './types';

export function settings(
	state: BlockEditorSettings = SETTINGS_DEFAULTS,
	action: Action,
): BlockEditorSettings {
	// With `reset`, settings that the action doesn't mention fall back to their defaults instead
	// of keeping their present values.
	return action.type === 'UPDATE_SETTINGS'
		? { ...(action.reset ? SETTINGS_DEFAULTS : state), ...action.settings }
		: state;
}

/** Returns the key under which an insertion is counted: the id of the inserter item. */
function getUsageKey(name: string, attributes: Record<string, unknown>): string {
	// The variation is looked up in the store of block types, so the key depends on what is
	// registered there and not just on the arguments. A group whose active variation is `row`
	// counts as `core/group/row`, and a synced pattern with the ref 12 as `core/block/12`.
	const variation = select(blocksStore).getActiveBlockVariation(name, attributes);
	const key = variation?.name ? `${name}/${variation.name}` : name;
	return name === 'core/block' ? `${key}/${String(attributes.ref)}` : key;
}

/** Counts insertions, so that the inserter can list the most used block types first. */
export function preferences(
	state: Preferences = PREFERENCES_DEFAULTS,
	action: Action,
): Preferences {
	if (action.type !== 'INSERT_BLOCKS' && action.type !== 'REPLACE_BLOCKS') {
		return state;
	}
	const insertUsage: Record<string, InsertUsage> = { ...state.insertUsage };
	// Inner blocks aren't counted, just the blocks that the action lists. As the loop reads from
	// the copy that it writes to, two paragraphs in one action raise the count by 2.
	for (const block of action.blocks) {
		const key = getUsageKey(block.name, block.attributes);
		insertUsage[key] = { time: action.time, count: (insertUsage[key]?.count ?? 0) + 1 };
	}
	return { ...state, insertUsage };
}

/**
 * The names of these keys are the names of the state's properties, which `State` takes over
 * through `ReturnType`.
 */
const reduceKeys = combineReducers({
	blocks,
	isDragging: interfaceState.isDragging,
	isTyping: interfaceState.isTyping,
	isBlockInterfaceHidden: interfaceState.isBlockInterfaceHidden,
	draggedBlocks: interfaceState.draggedBlocks,
	selection,
	isMultiSelecting: interfaceState.isMultiSelecting,
	isSelectionEnabled: interfaceState.isSelectionEnabled,
	initialPosition,
	blocksMode: interfaceState.blocksMode,
	blockListSettings: interfaceState.blockListSettings,
	insertionPoint: interfaceState.insertionPoint,
	template: interfaceState.template,
	settings,
	preferences,
	lastBlockAttributesChange: interfaceState.lastBlockAttributesChange,
	lastFocus: interfaceState.lastFocus,
	editorMode: interfaceState.editorMode,
	hasBlockMovingClientId: interfaceState.hasBlockMovingClientId,
	expandedBlock: interfaceState.expandedBlock,
	highlightedBlock: interfaceState.highlightedBlock,
	lastBlockInserted: interfaceState.lastBlockInserted,
	temporarilyEditingAsBlocks: interfaceState.temporarilyEditingAsBlocks,
	temporarilyEditingFocusModeRevert: interfaceState.temporarilyEditingFocusModeRevert,
	blockVisibility: interfaceState.blockVisibility,
	blockEditingModes: interfaceState.blockEditingModes,
	styleOverrides: interfaceState.styleOverrides,
	removalPromptData: interfaceState.removalPromptData,
	blockRemovalRules: interfaceState.blockRemovalRules,
	openedBlockSettingsMenu: interfaceState.openedBlockSettingsMenu,
	registeredInserterMediaCategories: interfaceState.registeredInserterMediaCategories,
});

/**
 * The status of an automatic change, such as a typed "* " that became a list. The user can revert it until
 * the next change.
 */
type AutomaticChangeStatus = 'pending' | 'final' | undefined;

/**
 * The status is optional because `reducer` adds it after the slices are combined, and leaves it
 * out while it is undefined from the start.
 */
export type State = ReturnType<typeof reduceKeys> & {
	readonly blocks: BlocksState;
	readonly automaticChangeStatus?: AutomaticChangeStatus;
};

function nextAutomaticChangeStatus(
	previous: State,
	next: Pick<State, 'blocks' | 'selection'>,
	action: Action,
): AutomaticChangeStatus {
	const status = previous.automaticChangeStatus;
	if (action.type === 'MARK_AUTOMATIC_CHANGE') {
		return 'pending';
	}
	// Has no effect unless a change is pending. Otherwise the action is treated like any other one
	// below.
	if (action.type === 'MARK_AUTOMATIC_CHANGE_FINAL' && status === 'pending') {
		return 'final';
	}
	const isSelectionSame = next.selection === previous.selection;
	if (next.blocks === previous.blocks && isSelectionSame) {
		return status;
	}
	// A pending status survives a move of the selection, with or without a change of the blocks,
	// but not a change of the blocks alone. A final one ends with either. So "pending", a moved
	// caret, the final mark and another moved caret give pending, pending, final and undefined.
	return status === 'final' || isSelectionSame ? undefined : status;
}

/** Returns the state after an action, or the same object if the action changed nothing. */
export function reducer(state: State | undefined, action: Action): State {
	const next = reduceKeys(state, action) as State;
	// Without a previous state there is nothing to compare with.
	if (!state) {
		return next;
	}
	const automaticChangeStatus = nextAutomaticChangeStatus(state, next, action);
	// Compared with what `next` carries, not with the previous state: if the combined reducer
	// built a new object without the status, it is put back here.
	return next.automaticChangeStatus === automaticChangeStatus
		? next
		: { ...next, automaticChangeStatus };
}
