import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { createRegistrySelector } from '@veltrane/data';
import { deprecated } from '@veltrane/deprecated';
import type { State } from '../state';
import { getEditorSelection } from './post';

function tell(name: string, options: object): void {
	deprecated(`select('core/editor').${name}`, options);
}

const NO_HISTORY = { since: '5.7', hint: 'No state history is kept on this store anymore' };

export function getStateBeforeOptimisticTransaction(): null {
	tell('getStateBeforeOptimisticTransaction', NO_HISTORY);
	return null;
}

export function inSomeHistory(): false {
	tell('inSomeHistory', NO_HISTORY);
	return false;
}

const SELECTION = { since: '5.8', alternative: "select('core/editor').getEditorSelection" };

export function getEditorSelectionStart(state: State) {
	tell('getEditorSelectionStart', SELECTION);
	return getEditorSelection(state)?.selectionStart;
}

export function getEditorSelectionEnd(state: State) {
	tell('getEditorSelectionEnd', SELECTION);
	return getEditorSelection(state)?.selectionEnd;
}

/**
 * The selectors that have moved from this store to that of the block editor. Here, they still work but log a
 * deprecation.
 */
const MOVED = [
	'getBlockName',
	'isBlockValid',
	'getBlockAttributes',
	'getBlock',
	'getBlocks',
	'getClientIdsOfDescendants',
	'getClientIdsWithDescendants',
	'getGlobalBlockCount',
	'getBlocksByClientId',
	'getBlockCount',
	'getBlockSelectionStart',
	'getBlockSelectionEnd',
	'getSelectedBlockCount',
	'hasSelectedBlock',
	'getSelectedBlockClientId',
	'getSelectedBlock',
	'getBlockRootClientId',
	'getBlockHierarchyRootClientId',
	'getAdjacentBlockClientId',
	'getPreviousBlockClientId',
	'getNextBlockClientId',
	'getSelectedBlocksInitialCaretPosition',
	'getMultiSelectedBlockClientIds',
	'getMultiSelectedBlocks',
	'getFirstMultiSelectedBlockClientId',
	'getLastMultiSelectedBlockClientId',
	'isFirstMultiSelectedBlock',
	'isBlockMultiSelected',
	'isAncestorMultiSelected',
	'getMultiSelectedBlocksStartClientId',
	'getMultiSelectedBlocksEndClientId',
	'getBlockOrder',
	'getBlockIndex',
	'isBlockSelected',
	'hasSelectedInnerBlock',
	'isBlockWithinSelection',
	'hasMultiSelection',
	'isMultiSelecting',
	'isSelectionEnabled',
	'getBlockMode',
	'isTyping',
	'isCaretWithinFormattedText',
	'getBlockInsertionPoint',
	'isBlockInsertionPointVisible',
	'isValidTemplate',
	'getTemplate',
	'getTemplateLock',
	'canInsertBlockType',
	'getInserterItems',
	'hasInserterItems',
	'getBlockListSettings',
] as const;

type AnySelector = (...args: unknown[]) => unknown;

const forward = (name: (typeof MOVED)[number]) =>
	createRegistrySelector((select) => (_state: State, ...args: unknown[]): unknown => {
		deprecated(`\`vt.data.select( 'core/editor' ).${name}\``, {
			since: '5.3',
			alternative: `\`vt.data.select( 'core/block-editor' ).${name}\``,
			version: '6.2',
		});
		return (select(blockEditorStore)[name] as AnySelector)(...args);
	});

export const movedSelectors = Object.fromEntries(MOVED.map((name) => [name, forward(name)]));
