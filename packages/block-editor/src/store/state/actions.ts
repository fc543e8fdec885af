import type { Block } from '@veltrane/blocks';
import type { BlockEditorSettings } from '../settings';
import type { Attributes } from './block-tree';
import type {
	BlockEditingMode,
	BlockListSettings,
	BlockRemovalRule,
	EditorMode,
	InserterMediaCategory,
	InsertionPoint,
	RemovalPrompt,
	RootClientId,
	SelectionEdge,
	StyleOverride,
} from './types';

/** The caret's position in a newly selected block: its start (0), its end (-1), or no caret (null). */
export type InitialPosition = 0 | -1 | null;

/** All actions that the store's reducer handles. */
export type Action =
	| { type: 'RESET_BLOCKS'; blocks: readonly Block[] }
	| { type: 'RECEIVE_BLOCKS'; blocks: readonly Block[] }
	| {
			type: 'INSERT_BLOCKS';
			blocks: readonly Block[];
			index?: number;
			rootClientId?: RootClientId;
			time: number;
			updateSelection?: boolean;
			initialPosition?: InitialPosition;
			meta?: { source?: string };
	  }
	| { type: 'UPDATE_BLOCK'; clientId: string; updates: Partial<Block> }
	| {
			type: 'UPDATE_BLOCK_ATTRIBUTES';
			clientIds: readonly string[];
			attributes: Attributes;
			uniqueByBlock?: boolean;
	  }
	| {
			type: 'REPLACE_BLOCKS';
			clientIds: readonly string[];
			blocks: readonly Block[];
			time: number;
			indexToSelect?: number;
			initialPosition?: InitialPosition;
			meta?: { source?: string };
	  }
	| {
			type: 'REPLACE_INNER_BLOCKS';
			rootClientId: RootClientId;
			blocks: readonly Block[];
			updateSelection?: boolean;
			initialPosition?: InitialPosition;
			time?: number;
	  }
	| { type: 'REMOVE_BLOCKS'; clientIds: readonly string[] }
	| {
			type: 'MOVE_BLOCKS_TO_POSITION';
			fromRootClientId: RootClientId;
			toRootClientId: RootClientId;
			clientIds: readonly string[];
			index?: number;
	  }
	| {
			type: 'MOVE_BLOCKS_UP' | 'MOVE_BLOCKS_DOWN';
			clientIds: readonly string[];
			rootClientId: RootClientId;
	  }
	| {
			type: 'SET_HAS_CONTROLLED_INNER_BLOCKS';
			clientId: string;
			hasControlledInnerBlocks: boolean;
	  }
	| { type: 'SAVE_REUSABLE_BLOCK_SUCCESS'; id: unknown; updatedId: unknown }
	| { type: 'SET_EXPLICIT_PERSISTENT'; isPersistentChange?: boolean }
	| { type: 'SELECT_BLOCK'; clientId: string; initialPosition?: InitialPosition }
	| {
			type: 'SELECTION_CHANGE';
			clientId?: string;
			attributeKey?: string;
			startOffset?: number;
			endOffset?: number;
			start?: SelectionEdge;
			end?: SelectionEdge;
	  }
	| {
			type: 'RESET_SELECTION';
			selectionStart: SelectionEdge;
			selectionEnd: SelectionEdge;
			initialPosition?: InitialPosition;
	  }
	| { type: 'MULTI_SELECT'; start: string; end: string; initialPosition?: InitialPosition }
	| { type: 'TOGGLE_SELECTION'; isSelectionEnabled: boolean }
	| { type: 'START_DRAGGING_BLOCKS'; clientIds: readonly string[] }
	| { type: 'TOGGLE_BLOCK_MODE'; clientId: string }
	| ({ type: 'SHOW_INSERTION_POINT' } & InsertionPoint)
	| {
			type: 'UPDATE_BLOCK_LIST_SETTINGS';
			clientId: string | Readonly<Record<string, BlockListSettings | null | undefined>>;
			settings?: BlockListSettings | null;
	  }
	| { type: 'FORGET_BLOCK_LIST_SETTINGS' }
	| { type: 'UPDATE_SETTINGS'; settings: Partial<BlockEditorSettings>; reset?: boolean }
	| { type: 'SET_TEMPLATE_VALIDITY'; isValid: boolean }
	| { type: 'SET_EDITOR_MODE'; mode: EditorMode }
	| { type: 'SET_BLOCK_MOVING_MODE'; hasBlockMovingClientId: string | null }
	| { type: 'TOGGLE_BLOCK_HIGHLIGHT'; clientId: string; isHighlighted: boolean }
	| { type: 'SET_BLOCK_EXPANDED_IN_LIST_VIEW'; clientId: string | null }
	| {
			type: 'SET_TEMPORARILY_EDITING_AS_BLOCKS';
			temporarilyEditingAsBlocks?: string;
			focusModeToRevert?: unknown;
	  }
	| { type: 'SET_BLOCK_VISIBILITY'; updates: Readonly<Record<string, boolean>> }
	| { type: 'SET_BLOCK_EDITING_MODE'; clientId?: string; mode: BlockEditingMode }
	| { type: 'UNSET_BLOCK_EDITING_MODE'; clientId?: string }
	| { type: 'SET_STYLE_OVERRIDE'; id: string; style: StyleOverride }
	| { type: 'DELETE_STYLE_OVERRIDE'; id: string }
	| ({ type: 'DISPLAY_BLOCK_REMOVAL_PROMPT' } & RemovalPrompt)
	| { type: 'SET_BLOCK_REMOVAL_RULES'; rules: readonly BlockRemovalRule[] | false }
	| { type: 'SET_OPENED_BLOCK_SETTINGS_MENU'; clientId?: string | null }
	| { type: 'REGISTER_INSERTER_MEDIA_CATEGORY'; category: InserterMediaCategory }
	| { type: 'LAST_FOCUS'; lastFocus: unknown }
	| {
			type:
				| 'MARK_LAST_CHANGE_AS_PERSISTENT'
				| 'MARK_NEXT_CHANGE_AS_NOT_PERSISTENT'
				| 'CLEAR_SELECTED_BLOCK'
				| 'START_MULTI_SELECT'
				| 'STOP_MULTI_SELECT'
				| 'START_TYPING'
				| 'STOP_TYPING'
				| 'START_DRAGGING'
				| 'STOP_DRAGGING'
				| 'STOP_DRAGGING_BLOCKS'
				| 'HIDE_BLOCK_INTERFACE'
				| 'SHOW_BLOCK_INTERFACE'
				| 'HIDE_INSERTION_POINT'
				| 'CLEAR_BLOCK_REMOVAL_PROMPT'
				| 'MARK_AUTOMATIC_CHANGE'
				| 'MARK_AUTOMATIC_CHANGE_FINAL'
				| 'SYNCHRONIZE_TEMPLATE'
				| 'DO_NOTHING';
	  };
