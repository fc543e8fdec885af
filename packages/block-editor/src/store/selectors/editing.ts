import {
	type BlockType,
	type PrivateSelect,
	store as blocksStore,
	getBlockType,
	hasBlockSupport,
} from '@veltrane/blocks';
import { createRegistrySelector } from '@veltrane/data';
import { unlock } from '../../lock-unlock';
import { getSectionRootClientId } from '../private-settings';
import type { State } from '../state';
import { ROOT } from '../state/block-tree';
import type {
	BlockEditingMode,
	BlockListSettings,
	DirectInsertBlock,
	EditorMode,
	RootClientId,
	TemplateLock,
} from '../state/types';
import { hasSelectedInnerBlock, isBlockSelected } from './selection';
import {
	ancestorsOf,
	areInnerBlocksControlled,
	getBlockName,
	getBlockOrder,
	getBlockRootClientId,
} from './tree';
import { readListSettings, readLock } from './parts';

export const getBlockListSettings = (
	state: State,
	clientId: RootClientId,
): BlockListSettings | undefined => (clientId ? readListSettings(state, clientId) : undefined);

/** Returns the lock on the blocks of a container, or on those of the post if no container is given. */
export const getTemplateLock = (state: State, rootClientId?: RootClientId): TemplateLock =>
	(rootClientId
		? getBlockListSettings(state, rootClientId)?.templateLock
		: state.settings.templateLock) || false;

/** Returns the block that the container's appender inserts directly, without a choice in the inserter. */
export function getDirectInsertBlock(
	state: State,
	rootClientId?: RootClientId,
): DirectInsertBlock | undefined {
	const settings = getBlockListSettings(state, rootClientId);
	return settings?.directInsert && settings.defaultBlock ? settings.defaultBlock : undefined;
}

export interface BlockLock {
	move?: boolean;
	remove?: boolean;
	edit?: boolean;
}

/** Returns the block's own lock, which overrides that of its container. */
export function getBlockLock(state: State, clientId: string): BlockLock | undefined {
	const lock = readLock(state, clientId);
	return lock && typeof lock === 'object' ? lock : undefined;
}

export const canEditBlock = (state: State, clientId: string): boolean =>
	!getBlockLock(state, clientId)?.edit;

export const canLockBlockType = (state: State, nameOrType: string | BlockType): boolean =>
	hasBlockSupport(nameOrType, 'lock', true) && Boolean(state.settings.canLockBlocks);

export const __unstableGetEditorMode = (state: State): EditorMode => state.editorMode;
export const isNavigationMode = (state: State): boolean => state.editorMode === 'navigation';
export const hasBlockMovingClientId = (state: State): string | null => state.hasBlockMovingClientId;

function getZoomedOutMode(state: State, clientId: string): BlockEditingMode | undefined {
	const sectionRoot = getSectionRootClientId(state.settings);
	if (clientId === ROOT) {
		return sectionRoot === ROOT ? 'contentOnly' : 'disabled';
	}
	if (clientId === sectionRoot) {
		return 'contentOnly';
	}
	return getBlockRootClientId(state, clientId) === sectionRoot ? undefined : 'disabled';
}

/** Returns whether the user may edit all of a block, only its content, or nothing in it. */
export const getBlockEditingMode = createRegistrySelector((select) => {
	function getMode(state: State, clientId: string): BlockEditingMode {
		const zoomedOut =
			state.editorMode === 'zoom-out' ? getZoomedOutMode(state, clientId) : undefined;
		const mode = zoomedOut ?? state.blockEditingModes.get(clientId);
		if (mode) {
			return mode;
		}
		if (clientId === ROOT) {
			return 'default';
		}
		const container = getBlockRootClientId(state, clientId) ?? ROOT;
		if (getTemplateLock(state, container) === 'contentOnly') {
			const isContent = unlock<PrivateSelect>(
				select(blocksStore),
			).__experimentalHasContentRoleAttribute(getBlockName(state, clientId) ?? '');
			return isContent ? 'contentOnly' : 'disabled';
		}
		const outer = getMode(state, container);
		return outer === 'contentOnly' ? 'default' : outer;
	}
	return (state: State, clientId: RootClientId = ROOT): BlockEditingMode =>
		getMode(state, clientId ?? ROOT);
});

/** A tree of blocks without the disabled ones. The enabled blocks inside a disabled block take its place. */
export interface ClientIdTree {
	clientId: string;
	innerBlocks: readonly ClientIdTree[];
}

export function isBlockSubtreeDisabled(state: State, clientId: string): boolean {
	return getBlockOrder(state, clientId).every(
		(child) =>
			getBlockEditingMode(state, child) === 'disabled' && isBlockSubtreeDisabled(state, child),
	);
}

/** Returns the outermost container around a block that allows only content to be edited. */
export function getContentLockingParent(state: State, clientId: string): string | undefined {
	let locking: string | undefined;
	for (const ancestor of ancestorsOf(state, clientId)) {
		if (
			getBlockName(state, ancestor) === 'core/block' ||
			getTemplateLock(state, ancestor) === 'contentOnly'
		) {
			locking = ancestor;
		}
	}
	return locking;
}

/** Whether an overlay covers the block, so that the first tap selects the whole block. */
export function __unstableHasActiveBlockOverlayActive(state: State, clientId: string): boolean {
	if (getBlockEditingMode(state, clientId) !== 'default') {
		return false;
	}
	if (!canEditBlock(state, clientId)) {
		return true;
	}
	if (state.editorMode === 'zoom-out') {
		const sectionRoot = getSectionRootClientId(state.settings);
		return (getBlockRootClientId(state, clientId) || ROOT) === sectionRoot;
	}
	const shouldCover =
		state.editorMode === 'navigation' ||
		(areInnerBlocksControlled(state, clientId) &&
			!hasBlockSupport(
				getBlockName(state, clientId) ?? '',
				'__experimentalDisableBlockOverlay',
				false,
			));
	return (
		shouldCover &&
		!isBlockSelected(state, clientId) &&
		!hasSelectedInnerBlock(state, clientId, true)
	);
}

export function __unstableIsWithinBlockOverlay(state: State, clientId: string): boolean {
	for (const ancestor of ancestorsOf(state, clientId)) {
		if (__unstableHasActiveBlockOverlayActive(state, ancestor)) {
			return true;
		}
	}
	return false;
}

/** Whether a block type has a transform that replaces a block by its inner blocks. */
export const hasUngroupTransform = (blockName: string): boolean =>
	Boolean(getBlockType(blockName)?.transforms?.ungroup);
