import { type Block, getBlockType, switchToBlockType } from '@veltrane/blocks';
import { EMPTY_ARRAY, createPartSelector, createSelector } from '@veltrane/data';
import { remove } from '@veltrane/rich-text';
import type { State } from '../state';
import type { InitialPosition } from '../state/actions';
import type { BlockSelection, InsertionPoint, RootClientId, SelectionEdge } from '../state/types';
import { changeText } from '../text-attributes';
import {
	ancestorsOf,
	getBlock,
	getBlockCount,
	getBlockIndex,
	getBlockName,
	getBlockOrder,
	getBlockParents,
	getBlockRootClientId,
} from './tree';
import { readAllChildren, readAllNodes } from './parts';

export const getSelectionStart = (state: State): SelectionEdge => state.selection.selectionStart;
export const getSelectionEnd = (state: State): SelectionEdge => state.selection.selectionEnd;

// The selectors below read parts of the selection, so that views that only need the selected block aren't
// updated when the caret moves.
const getSelection = (state: State): BlockSelection => state.selection;

export const getBlockSelectionStart = createPartSelector(
	getSelection,
	({ selectionStart }) => selectionStart.clientId,
);
export const getBlockSelectionEnd = createPartSelector(
	getSelection,
	({ selectionEnd }) => selectionEnd.clientId,
);

const getOnlySelected = ({ selectionStart, selectionEnd }: BlockSelection): string | null =>
	selectionStart.clientId && selectionStart.clientId === selectionEnd.clientId
		? selectionStart.clientId
		: null;

/** Returns the selected block if exactly one is selected, else null. */
export const getSelectedBlockClientId = createPartSelector(getSelection, getOnlySelected);

export const hasSelectedBlock = (state: State): boolean => getSelectedBlockClientId(state) !== null;

export const getSelectedBlock = (state: State): Block | null =>
	getBlock(state, getSelectedBlockClientId(state));

export const isBlockSelected = createPartSelector(
	getSelection,
	(selection, clientId: string) => getOnlySelected(selection) === clientId,
);

export const hasMultiSelection = createPartSelector(
	getSelection,
	({ selectionStart, selectionEnd }) => selectionStart.clientId !== selectionEnd.clientId,
);

/** Returns the indexes of the first and the last selected sibling, in document order. */
function getSelectedRange(state: State) {
	const start = getBlockSelectionStart(state);
	const end = getBlockSelectionEnd(state);
	const container = getBlockRootClientId(state, start);
	if (!start || !end || container === null || getBlockRootClientId(state, end) !== container) {
		return null;
	}
	const places = [getBlockIndex(state, start), getBlockIndex(state, end)] as const;
	return { container, first: Math.min(...places), last: Math.max(...places) };
}

/** Returns the selected blocks in document order. */
export const getSelectedBlockClientIds = createSelector(
	(state: State): readonly string[] => {
		const single = getSelectedBlockClientId(state);
		if (single) {
			return [single];
		}
		const range = getSelectedRange(state);
		return range
			? getBlockOrder(state, range.container).slice(range.first, range.last + 1)
			: EMPTY_ARRAY;
	},
	(state) => [readAllChildren(state), getBlockSelectionStart(state), getBlockSelectionEnd(state)],
);

export const getMultiSelectedBlockClientIds = (state: State): readonly string[] =>
	hasMultiSelection(state) ? getSelectedBlockClientIds(state) : EMPTY_ARRAY;

export const getMultiSelectedBlocks = createSelector(
	(state: State): readonly (Block | null)[] => {
		const clientIds = getMultiSelectedBlockClientIds(state);
		return clientIds.length > 0
			? clientIds.map((clientId) => getBlock(state, clientId))
			: EMPTY_ARRAY;
	},
	(state) => [getMultiSelectedBlockClientIds(state), readAllNodes(state)],
);

export function getSelectedBlockCount(state: State): number {
	const multiSelected = getMultiSelectedBlockClientIds(state).length;
	return multiSelected || (getBlockSelectionStart(state) ? 1 : 0);
}

export const getFirstMultiSelectedBlockClientId = (state: State): string | null =>
	getMultiSelectedBlockClientIds(state)[0] ?? null;

export const getLastMultiSelectedBlockClientId = (state: State): string | null =>
	getMultiSelectedBlockClientIds(state).at(-1) ?? null;

export const isFirstMultiSelectedBlock = (state: State, clientId: string): boolean =>
	getFirstMultiSelectedBlockClientId(state) === clientId;

export function isBlockMultiSelected(state: State, clientId: string): boolean {
	if (!hasMultiSelection(state)) {
		return false;
	}
	const range = getSelectedRange(state);
	if (range === null || getBlockRootClientId(state, clientId) !== range.container) {
		return false;
	}
	const place = getBlockIndex(state, clientId);
	return place >= range.first && place <= range.last;
}

export function isAncestorMultiSelected(state: State, clientId: string): boolean {
	if (!hasMultiSelection(state)) {
		return false;
	}
	for (const ancestor of ancestorsOf(state, clientId)) {
		if (isBlockMultiSelected(state, ancestor)) {
			return true;
		}
	}
	return false;
}

export const getMultiSelectedBlocksStartClientId = (state: State): string | null =>
	(hasMultiSelection(state) && getBlockSelectionStart(state)) || null;

export const getMultiSelectedBlocksEndClientId = (state: State): string | null =>
	(hasMultiSelection(state) && getBlockSelectionEnd(state)) || null;

/** Whether both the block and its next sibling are part of a multi-selection. */
export const isBlockWithinSelection = (state: State, clientId: RootClientId): boolean =>
	Boolean(clientId) &&
	isBlockMultiSelected(state, clientId!) &&
	getLastMultiSelectedBlockClientId(state) !== clientId;

/** Whether a selected block is directly inside this one, or at any depth with `deep`. */
export function hasSelectedInnerBlock(state: State, clientId: string, deep = false): boolean {
	// Selected blocks are siblings, so it is enough to check the ancestors of one of them.
	const selected = getBlockSelectionStart(state);
	if (!selected || (hasMultiSelection(state) && getSelectedRange(state) === null)) {
		return false;
	}
	if (!deep) {
		return getBlockRootClientId(state, selected) === clientId;
	}
	for (const ancestor of ancestorsOf(state, selected)) {
		if (ancestor === clientId) {
			return true;
		}
	}
	return false;
}

export const getSelectedBlocksInitialCaretPosition = (state: State): InitialPosition | undefined =>
	state.initialPosition;

export const isMultiSelecting = (state: State): boolean => state.isMultiSelecting;
export const isSelectionEnabled = (state: State): boolean => state.isSelectionEnabled;

/** Whether the selection consists of whole blocks, not of text. */
export function __unstableIsFullySelected(state: State): boolean {
	const isWhole = ({ attributeKey, offset }: SelectionEdge) =>
		!attributeKey && offset === undefined;
	return isWhole(getSelectionStart(state)) && isWhole(getSelectionEnd(state));
}

export function __unstableIsSelectionCollapsed(state: State): boolean {
	const start = getSelectionStart(state);
	const end = getSelectionEnd(state);
	return (
		start.clientId === end.clientId &&
		start.attributeKey === end.attributeKey &&
		start.offset === end.offset
	);
}

export const __unstableSelectionHasUnmergeableBlock = (state: State): boolean =>
	getSelectedBlockClientIds(state).some(
		(clientId) => !getBlockType(getBlockName(state, clientId) ?? '')?.merge,
	);

interface TextEdge {
	clientId: string;
	attributeKey: string;
	offset: number;
}

/** Returns both ends of a text selection that spans several sibling blocks, in document order. */
export function getCrossBlockEdges(state: State): readonly [TextEdge, TextEdge] | null {
	const start = getSelectionStart(state);
	const end = getSelectionEnd(state);
	const isText = (edge: SelectionEdge): edge is TextEdge =>
		Boolean(edge.clientId) && Boolean(edge.attributeKey) && edge.offset !== undefined;
	const container = getBlockRootClientId(state, start.clientId);
	if (
		start.clientId === end.clientId ||
		!isText(start) ||
		!isText(end) ||
		container === null ||
		container !== getBlockRootClientId(state, end.clientId)
	) {
		return null;
	}
	return getBlockIndex(state, start.clientId) > getBlockIndex(state, end.clientId)
		? [end, start]
		: [start, end];
}

/** Whether the texts that remain can be merged if the user deletes a selection that spans several blocks. */
export function __unstableIsSelectionMergeable(state: State, isForward?: boolean): boolean {
	const edges = getCrossBlockEdges(state);
	if (edges === null) {
		return false;
	}
	const [first, last] = edges;
	const target = getBlock(state, isForward ? last.clientId : first.clientId)!;
	const other = getBlock(state, isForward ? first.clientId : last.clientId)!;
	if (!getBlockType(target.name)?.merge) {
		return false;
	}
	return target.name === other.name || Boolean(switchToBlockType(other, target.name)?.length);
}

function cutText(state: State, { clientId, attributeKey }: TextEdge, from: number, to?: number) {
	const block = getBlock(state, clientId)!;
	const attributes = changeText(block, attributeKey, (text) =>
		remove(text, from, to ?? text.text.length),
	);
	return { ...block, attributes };
}

/**
 * Returns the first and the last block of a text selection that spans several blocks, each with only its
 * selected text.
 */
export const __unstableGetSelectedBlocksWithPartialSelection = createSelector(
	(state: State): readonly Block[] => {
		const edges = getCrossBlockEdges(state);
		if (edges === null) {
			return EMPTY_ARRAY;
		}
		const [first, last] = edges;
		return [cutText(state, first, 0, first.offset), cutText(state, last, last.offset)];
	},
	(state) => [state.selection, readAllNodes(state)],
);

/** Returns the next (`modifier` 1) or the previous (-1) sibling of a block, or of the selection. */
export function getAdjacentBlockClientId(
	state: State,
	startClientId?: string | null,
	modifier: 1 | -1 = 1,
): string | null {
	const start =
		startClientId !== undefined
			? startClientId
			: (getSelectedBlockClientId(state) ??
				(modifier < 0
					? getFirstMultiSelectedBlockClientId(state)
					: getLastMultiSelectedBlockClientId(state)));
	const container = getBlockRootClientId(state, start);
	return start && container !== null
		? (getBlockOrder(state, container)[getBlockIndex(state, start) + modifier] ?? null)
		: null;
}

export const getNextBlockClientId = (state: State, startClientId?: string | null) =>
	getAdjacentBlockClientId(state, startClientId, 1);

export const getPreviousBlockClientId = (state: State, startClientId?: string | null) =>
	getAdjacentBlockClientId(state, startClientId, -1);

/** Returns the innermost block that contains both this block and the selected one. It may be one of the two. */
export function getLowestCommonAncestorWithSelectedBlock(
	state: State,
	clientId: string,
): string | undefined {
	const selected = getSelectedBlockClientId(state);
	const path = [...getBlockParents(state, clientId), clientId];
	const selectedPath = selected ? [...getBlockParents(state, selected), selected] : [];
	let common: string | undefined;
	for (let depth = 0; depth < path.length && path[depth] === selectedPath[depth]; depth++) {
		common = path[depth];
	}
	return common;
}

/**
 * Returns where the next block is inserted: at the visible insertion point, else after the selection, else at
 * the end of the post.
 */
export const getBlockInsertionPoint = createSelector(
	(state: State): InsertionPoint => {
		if (state.insertionPoint) {
			return state.insertionPoint;
		}
		const clientId = getBlockSelectionEnd(state);
		return clientId
			? {
					rootClientId: getBlockRootClientId(state, clientId) || undefined,
					index: getBlockIndex(state, clientId) + 1,
				}
			: { rootClientId: undefined, index: getBlockCount(state) };
	},
	(state) => [state.insertionPoint, getBlockSelectionEnd(state), readAllChildren(state)],
);

export const isBlockInsertionPointVisible = (state: State): boolean =>
	state.insertionPoint !== null;

/** Returns the selected block, or its nearest ancestor, that is of one of these types. */
export function __experimentalGetActiveBlockIdByBlockNames(
	state: State,
	validBlockNames: readonly string[],
): string | null {
	const start = getSelectedBlockClientId(state);
	if (start && validBlockNames.includes(getBlockName(state, start) ?? '')) {
		return start;
	}
	for (const ancestor of ancestorsOf(state, start ?? getFirstMultiSelectedBlockClientId(state))) {
		if (validBlockNames.includes(getBlockName(state, ancestor) ?? '')) {
			return ancestor;
		}
	}
	return null;
}
