import type { Block } from '@veltrane/blocks';
import { deprecated } from '@veltrane/deprecated';
import { asList } from '../list';
import type { Action, InitialPosition } from '../state/actions';
import { type Attributes, ROOT } from '../state/block-tree';
import type {
	BlockEditingMode,
	BlockListSettings,
	BlockRemovalRule,
	InsertionPoint,
	RootClientId,
	StyleOverride,
} from '../state/types';

export const replaceInnerBlocks = (
	rootClientId: RootClientId,
	blocks: readonly Block[],
	updateSelection: boolean = false,
	initialPosition: InitialPosition = 0,
): Action => ({
	type: 'REPLACE_INNER_BLOCKS',
	rootClientId,
	blocks,
	updateSelection,
	initialPosition: updateSelection ? initialPosition : null,
	time: Date.now(),
});

export const updateBlock = (clientId: string, updates: Partial<Block>): Action => ({
	type: 'UPDATE_BLOCK',
	clientId,
	updates,
});

/**
 * Sets the same attributes on all of the blocks. With `uniqueByBlock`, `attributes` holds separate attributes
 * for each client id.
 */
export const updateBlockAttributes = (
	clientIds: string | readonly string[],
	attributes: Attributes,
	uniqueByBlock: boolean = false,
): Action => ({
	type: 'UPDATE_BLOCK_ATTRIBUTES',
	clientIds: asList(clientIds),
	attributes,
	uniqueByBlock,
});

/** Stores the settings of one inner-blocks list, or of several lists by client id. */
export const updateBlockListSettings = (
	clientId: string | Readonly<Record<string, BlockListSettings | null | undefined>>,
	settings?: BlockListSettings | null,
): Action => ({ type: 'UPDATE_BLOCK_LIST_SETTINGS', clientId, settings });

export const forgetBlockListSettings = (): Action => ({ type: 'FORGET_BLOCK_LIST_SETTINGS' });

export const setHasControlledInnerBlocks = (
	clientId: string,
	hasControlledInnerBlocks: boolean,
): Action => ({ type: 'SET_HAS_CONTROLLED_INNER_BLOCKS', hasControlledInnerBlocks, clientId });

export const startTyping = (): Action => ({ type: 'START_TYPING' });
export const stopTyping = (): Action => ({ type: 'STOP_TYPING' });

export const startDraggingBlocks = (clientIds: readonly string[] = []): Action => ({
	type: 'START_DRAGGING_BLOCKS',
	clientIds,
});
export const stopDraggingBlocks = (): Action => ({ type: 'STOP_DRAGGING_BLOCKS' });
export const startDragging = (): Action => ({ type: 'START_DRAGGING' });
export const stopDragging = (): Action => ({ type: 'STOP_DRAGGING' });

export const showInsertionPoint = (
	rootClientId?: RootClientId,
	index?: number,
	{
		__unstableWithInserter,
		operation,
		nearestSide,
	}: Pick<InsertionPoint, '__unstableWithInserter' | 'operation' | 'nearestSide'> = {},
): Action => ({
	type: 'SHOW_INSERTION_POINT',
	rootClientId,
	index,
	__unstableWithInserter,
	operation,
	nearestSide,
});

export const toggleBlockMode = (clientId: string): Action => ({
	type: 'TOGGLE_BLOCK_MODE',
	clientId,
});

export const toggleBlockHighlight = (clientId: string, isHighlighted: boolean): Action => ({
	type: 'TOGGLE_BLOCK_HIGHLIGHT',
	clientId,
	isHighlighted,
});

export const setBlockEditingMode = (clientId: string = ROOT, mode: BlockEditingMode): Action => ({
	type: 'SET_BLOCK_EDITING_MODE',
	clientId,
	mode,
});

export const unsetBlockEditingMode = (clientId: string = ROOT): Action => ({
	type: 'UNSET_BLOCK_EDITING_MODE',
	clientId,
});

export const setBlockVisibility = (updates: Readonly<Record<string, boolean>>): Action => ({
	type: 'SET_BLOCK_VISIBILITY',
	updates,
});

export const __unstableMarkLastChangeAsPersistent = (): Action => ({
	type: 'MARK_LAST_CHANGE_AS_PERSISTENT',
});
export const __unstableMarkNextChangeAsNotPersistent = (): Action => ({
	type: 'MARK_NEXT_CHANGE_AS_NOT_PERSISTENT',
});

export const __unstableSaveReusableBlock = (id: unknown, updatedId: unknown): Action => ({
	type: 'SAVE_REUSABLE_BLOCK_SUCCESS',
	id,
	updatedId,
});

export const __unstableSetTemporarilyEditingAsBlocks = (
	temporarilyEditingAsBlocks?: string,
	focusModeToRevert?: unknown,
): Action => ({
	type: 'SET_TEMPORARILY_EDITING_AS_BLOCKS',
	temporarilyEditingAsBlocks,
	focusModeToRevert,
});

export const setBlockRemovalRules = (
	rules: readonly BlockRemovalRule[] | false = false,
): Action => ({
	type: 'SET_BLOCK_REMOVAL_RULES',
	rules,
});
export const clearBlockRemovalPrompt = (): Action => ({ type: 'CLEAR_BLOCK_REMOVAL_PROMPT' });

export const setLastFocus = (lastFocus: unknown = null): Action => ({
	type: 'LAST_FOCUS',
	lastFocus,
});

export const setOpenedBlockSettingsMenu = (clientId?: string | null): Action => ({
	type: 'SET_OPENED_BLOCK_SETTINGS_MENU',
	clientId,
});

export const setStyleOverride = (id: string, style: StyleOverride): Action => ({
	type: 'SET_STYLE_OVERRIDE',
	id,
	style,
});
export const deleteStyleOverride = (id: string): Action => ({ type: 'DELETE_STYLE_OVERRIDE', id });

export const expandBlock = (clientId: string | null): Action => ({
	type: 'SET_BLOCK_EXPANDED_IN_LIST_VIEW',
	clientId,
});

export const hideBlockInterface = (): Action => ({ type: 'HIDE_BLOCK_INTERFACE' });
export const showBlockInterface = (): Action => ({ type: 'SHOW_BLOCK_INTERFACE' });

export function receiveBlocks(blocks: readonly Block[]): Action {
	deprecated('vt.data.dispatch( "core/block-editor" ).receiveBlocks', {
		since: '5.9',
		alternative: 'resetBlocks or insertBlocks',
	});
	return { type: 'RECEIVE_BLOCKS', blocks };
}

const retired = (name: string) => (): Action => {
	deprecated(`vt.data.dispatch( "core/block-editor" ).${name}`, { since: '6.1', version: '6.3' });
	return { type: 'DO_NOTHING' };
};

export const enterFormattedText = retired('enterFormattedText');
export const exitFormattedText = retired('exitFormattedText');
