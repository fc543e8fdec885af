import { speak } from '@veltrane/a11y';
import { _n, sprintf } from '@veltrane/i18n';
import type { Action, InitialPosition } from '../state/actions';
import type { SelectionEdge } from '../state/types';
import type { Thunk } from './thunk';

export const selectBlock = (clientId: string, initialPosition: InitialPosition = 0): Action => ({
	type: 'SELECT_BLOCK',
	clientId,
	initialPosition,
});

export const clearSelectedBlock = (): Action => ({ type: 'CLEAR_SELECTED_BLOCK' });

/** Selects a range in one text, or everything from `start` to `end`. */
export function selectionChange(
	clientId: string | { start?: SelectionEdge; end?: SelectionEdge },
	attributeKey?: string,
	startOffset?: number,
	endOffset?: number,
): Action {
	return typeof clientId === 'string'
		? { type: 'SELECTION_CHANGE', clientId, attributeKey, startOffset, endOffset }
		: { type: 'SELECTION_CHANGE', ...clientId };
}

export const resetSelection = (
	selectionStart: SelectionEdge,
	selectionEnd: SelectionEdge,
	initialPosition?: InitialPosition,
): Action => ({ type: 'RESET_SELECTION', selectionStart, selectionEnd, initialPosition });

export const toggleSelection = (isSelectionEnabled: boolean = true): Action => ({
	type: 'TOGGLE_SELECTION',
	isSelectionEnabled,
});

export const startMultiSelect = (): Action => ({ type: 'START_MULTI_SELECT' });
export const stopMultiSelect = (): Action => ({ type: 'STOP_MULTI_SELECT' });

/** Selects the previous sibling. Without one, selects the container if `fallbackToParent` is set. */
export function selectPreviousBlock(clientId: string, fallbackToParent: boolean = false): Thunk {
	return ({ select, dispatch }) => {
		const previous =
			select.getPreviousBlockClientId(clientId) ||
			(fallbackToParent && select.getBlockRootClientId(clientId));
		if (previous) {
			dispatch.selectBlock(previous, -1);
		}
	};
}

export function selectNextBlock(clientId: string): Thunk {
	return ({ select, dispatch }) => {
		const next = select.getNextBlockClientId(clientId);
		if (next) {
			dispatch.selectBlock(next);
		}
	};
}

/** Selects the siblings from `start` to `end`. */
export function multiSelect(
	start: string,
	end: string,
	initialPosition: InitialPosition = 0,
): Thunk {
	return ({ select, dispatch }) => {
		if (select.getBlockRootClientId(start) !== select.getBlockRootClientId(end)) {
			return;
		}
		dispatch({ type: 'MULTI_SELECT', start, end, initialPosition });
		const count = select.getSelectedBlockCount();
		speak(sprintf(_n('%s block selected.', '%s blocks selected.', count), count), 'assertive');
	};
}
