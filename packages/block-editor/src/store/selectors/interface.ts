import { EMPTY_ARRAY, createSelector } from '@veltrane/data';
import type { BlockEditorSettings } from '../settings';
import type { State } from '../state';
import type { BlockListSettings, RootClientId, StyleOverride } from '../state/types';
import { type ClientIdTree, getBlockEditingMode } from './editing';
import {
	ancestorsOf,
	getBlockOrder,
	getBlockParents,
	getBlockRootClientId,
	getClientIdsWithDescendants,
} from './tree';
import { readAllChildren, readAllContainers } from './parts';

export const getSettings = (state: State): BlockEditorSettings => state.settings;
export const getTemplate = (state: State) => state.settings.template;
export const isValidTemplate = (state: State): boolean => state.template.isValid;

export const getBlockMode = (state: State, clientId: string): 'visual' | 'html' =>
	state.blocksMode[clientId] ?? 'visual';

export const __experimentalGetBlockListSettingsForBlocks = createSelector(
	(state: State, clientIds: readonly string[] = []): Readonly<Record<string, BlockListSettings>> =>
		Object.fromEntries(
			clientIds
				.filter((clientId) => state.blockListSettings[clientId])
				.map((clientId) => [clientId, state.blockListSettings[clientId]!]),
		),
	(state) => [state.blockListSettings],
);

export const isLastBlockChangePersistent = (state: State): boolean =>
	state.blocks.isPersistentChange;
export const __unstableIsLastBlockChangeIgnored = (state: State): boolean =>
	state.blocks.isIgnoredChange;
export const __experimentalGetLastBlockAttributeChanges = (state: State) =>
	state.lastBlockAttributesChange;
export const didAutomaticChange = (state: State): boolean => Boolean(state.automaticChangeStatus);

export const isBlockVisible = (state: State, clientId: string): boolean =>
	state.blockVisibility[clientId] ?? true;

const NOTHING_VISIBLE: ReadonlySet<string> = new Set();

export const __unstableGetVisibleBlocks = createSelector(
	(state: State): ReadonlySet<string> => {
		const visible = Object.keys(state.blockVisibility).filter((id) => state.blockVisibility[id]);
		return visible.length > 0 ? new Set(visible) : NOTHING_VISIBLE;
	},
	(state) => [state.blockVisibility],
);

export const wasBlockJustInserted = (state: State, clientId: string, source?: string): boolean =>
	Boolean(state.lastBlockInserted.clientIds?.includes(clientId)) &&
	state.lastBlockInserted.source === source;

export const isBlockHighlighted = (state: State, clientId: string): boolean =>
	state.highlightedBlock === clientId;

export const isTyping = (state: State): boolean => state.isTyping;
export const isDraggingBlocks = (state: State): boolean => state.draggedBlocks.length > 0;
export const getDraggedBlockClientIds = (state: State): readonly string[] => state.draggedBlocks;
export const isBlockBeingDragged = (state: State, clientId: string): boolean =>
	state.draggedBlocks.includes(clientId);

export function isAncestorBeingDragged(state: State, clientId: string): boolean {
	if (!isDraggingBlocks(state)) {
		return false;
	}
	for (const ancestor of ancestorsOf(state, clientId)) {
		if (isBlockBeingDragged(state, ancestor)) {
			return true;
		}
	}
	return false;
}

export const hasDraggedInnerBlock = (state: State, clientId: string, deep = false): boolean =>
	state.draggedBlocks.some((dragged) =>
		deep
			? [...ancestorsOf(state, dragged)].includes(clientId)
			: getBlockRootClientId(state, dragged) === clientId,
	);

/** Returns the inner blocks that can be edited. A disabled block is replaced by the enabled blocks inside it. */
export const getEnabledClientIdsTree = createSelector(
	(state: State, rootClientId?: RootClientId): readonly ClientIdTree[] =>
		getBlockOrder(state, rootClientId).flatMap((clientId) => {
			const innerBlocks = getEnabledClientIdsTree(state, clientId);
			return getBlockEditingMode(state, clientId) === 'disabled'
				? innerBlocks
				: [{ clientId, innerBlocks }];
		}),
	(state) => [
		readAllChildren(state),
		state.blockEditingModes,
		state.settings.templateLock,
		state.blockListSettings,
		state.editorMode,
	],
);

export const getEnabledBlockParents = createSelector(
	(state: State, clientId: string, ascending: boolean = false): readonly string[] => {
		const parents = getBlockParents(state, clientId, ascending).filter(
			(parent) => getBlockEditingMode(state, parent) !== 'disabled',
		);
		return parents.length > 0 ? parents : EMPTY_ARRAY;
	},
	(state) => [
		readAllContainers(state),
		state.blockEditingModes,
		state.settings.templateLock,
		state.blockListSettings,
		state.editorMode,
	],
);

/** Returns the style overrides in the order of their blocks in the post. */
export const getStyleOverrides = createSelector(
	(state: State): readonly (readonly [string, StyleOverride])[] => {
		const places = new Map(getClientIdsWithDescendants(state).map((id, place) => [id, place]));
		const placeOf = ([, style]: readonly [string, StyleOverride]) =>
			places.get(style.clientId ?? '') ?? -1;
		return [...state.styleOverrides].sort((a, b) => placeOf(a) - placeOf(b));
	},
	(state) => [readAllChildren(state), state.styleOverrides],
);

export const getBlockRemovalRules = (state: State) => state.blockRemovalRules;
export const getRemovalPromptData = (state: State) => state.removalPromptData;
export const getExpandedBlock = (state: State) => state.expandedBlock;
export const getLastFocus = (state: State) => state.lastFocus;
export const getLastInsertedBlocksClientIds = (state: State) => state.lastBlockInserted.clientIds;
export const getOpenedBlockSettingsMenu = (state: State) => state.openedBlockSettingsMenu;
export const getTemporarilyEditingAsBlocks = (state: State) => state.temporarilyEditingAsBlocks;
export const getTemporarilyEditingFocusModeToRevert = (state: State) =>
	state.temporarilyEditingFocusModeRevert;
export const isBlockInterfaceHidden = (state: State): boolean => state.isBlockInterfaceHidden;
export const isDragging = (state: State): boolean => state.isDragging;
