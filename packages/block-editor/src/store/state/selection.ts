import type { Block } from '@veltrane/blocks';
import type { Action, InitialPosition } from './actions';
import type { BlockSelection, SelectionEdge } from './types';

const NOTHING_SELECTED: BlockSelection = { selectionStart: {}, selectionEnd: {} };

/** Returns one end of the selection after an action. Returns the same object if the action doesn't affect it. */
function moveEdge(edge: SelectionEdge, action: Action): SelectionEdge {
	switch (action.type) {
		case 'CLEAR_SELECTED_BLOCK':
			return edge.clientId || edge.attributeKey ? {} : edge;
		case 'SELECT_BLOCK':
			return edge.clientId === action.clientId ? edge : { clientId: action.clientId };
		case 'INSERT_BLOCKS':
		case 'REPLACE_INNER_BLOCKS': {
			const first = action.blocks[0];
			return action.updateSelection && first ? { clientId: first.clientId } : edge;
		}
		case 'REMOVE_BLOCKS':
			return edge.clientId && action.clientIds.includes(edge.clientId) ? {} : edge;
		case 'REPLACE_BLOCKS': {
			if (!edge.clientId || !action.clientIds.includes(edge.clientId)) {
				return edge;
			}
			const chosen =
				(action.indexToSelect !== undefined && action.blocks[action.indexToSelect]) ||
				action.blocks.at(-1);
			if (!chosen) {
				return {};
			}
			return chosen.clientId === edge.clientId ? edge : { clientId: chosen.clientId };
		}
		default:
			return edge;
	}
}

/** When all blocks are replaced, the selection is kept if its blocks are still at the top level. */
function selectAfterReset(state: BlockSelection, blocks: readonly Block[]): BlockSelection {
	const start = state.selectionStart.clientId;
	const end = state.selectionEnd.clientId;
	if (!start && !end) {
		return state;
	}
	const has = (clientId?: string) => blocks.some((block) => block.clientId === clientId);
	if (!has(start)) {
		return NOTHING_SELECTED;
	}
	return has(end) ? state : { ...state, selectionEnd: state.selectionStart };
}

export function selection(
	state: BlockSelection = NOTHING_SELECTED,
	action: Action,
): BlockSelection {
	switch (action.type) {
		case 'SELECTION_CHANGE': {
			const { clientId, attributeKey } = action;
			return clientId
				? {
						selectionStart: { clientId, attributeKey, offset: action.startOffset },
						selectionEnd: { clientId, attributeKey, offset: action.endOffset },
					}
				: {
						selectionStart: action.start || state.selectionStart,
						selectionEnd: action.end || state.selectionEnd,
					};
		}
		case 'RESET_SELECTION':
			return { selectionStart: action.selectionStart, selectionEnd: action.selectionEnd };
		case 'MULTI_SELECT':
			return action.start === state.selectionStart.clientId &&
				action.end === state.selectionEnd.clientId
				? state
				: {
						selectionStart: { clientId: action.start },
						selectionEnd: { clientId: action.end },
					};
		case 'RESET_BLOCKS':
			return selectAfterReset(state, action.blocks);
		default: {
			const selectionStart = moveEdge(state.selectionStart, action);
			const selectionEnd = moveEdge(state.selectionEnd, action);
			return selectionStart === state.selectionStart && selectionEnd === state.selectionEnd
				? state
				: { selectionStart, selectionEnd };
		}
	}
}

export function initialPosition(
	state: InitialPosition | undefined = null,
	action: Action,
): InitialPosition | undefined {
	switch (action.type) {
		case 'MULTI_SELECT':
		case 'SELECT_BLOCK':
		case 'RESET_SELECTION':
		case 'INSERT_BLOCKS':
		case 'REPLACE_INNER_BLOCKS':
			return action.initialPosition ?? null;
		case 'REPLACE_BLOCKS':
			return action.initialPosition !== undefined ? action.initialPosition : state;
		default:
			return state;
	}
}
