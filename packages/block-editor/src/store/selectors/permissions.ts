import {
	type Block,
	type BlockType,
	store as blocksStore,
	getBlockType,
	getBlockTypeNames,
	needsOtherParent,
} from '@veltrane/blocks';
import { createRegistrySelector, createSelector } from '@veltrane/data';
import { applyFilters } from '@veltrane/hooks';
import type { State } from '../state';
import type { AllowList, RootClientId, TemplateLock } from '../state/types';
import {
	getBlockEditingMode,
	getBlockListSettings,
	getBlockLock,
	getTemplateLock,
	hasUngroupTransform,
} from './editing';
import { getSelectedBlockClientId, getSelectedBlockClientIds } from './selection';
import {
	ancestorsOf,
	getBlock,
	getBlockCount,
	getBlockName,
	getBlockParentsByBlockName,
	getBlockRootClientId,
	isBlockValid,
} from './tree';
import { readRecord } from './parts';

/**
 * Whether a list allows a block type; `defaultResult` if there is no list. The post itself, as a container,
 * has the name null.
 */
export function checkAllowList<Default>(
	list: AllowList | null | undefined,
	name: string | null,
	defaultResult: Default,
): boolean | Default {
	if (typeof list === 'boolean') {
		return list;
	}
	if (!Array.isArray(list)) {
		return defaultResult;
	}
	return list.includes(name) || (name === null && list.includes('core/post-content'));
}

/** Whether a list allows all of the blocks and all of their descendants. */
export function checkAllowListRecursive(
	blocks: readonly (Pick<Block, 'innerBlocks'> & { name?: string; blockName?: string | null })[],
	allowedBlockTypes: AllowList | null | undefined,
): boolean {
	if (typeof allowedBlockTypes === 'boolean') {
		return allowedBlockTypes;
	}
	const queue = blocks.slice();
	for (let index = 0; index < queue.length; index++) {
		const block = queue[index]!;
		if (!checkAllowList(allowedBlockTypes, block.name ?? block.blockName ?? null, true)) {
			return false;
		}
		for (const inner of block.innerBlocks ?? []) {
			queue.push(inner);
		}
	}
	return true;
}

/**
 * Returns the values that decide which block types a container accepts. Selectors compute their results anew
 * when one of these changes.
 */
export const getInsertBlockTypeDependants = (
	state: State,
	rootClientId: RootClientId,
): unknown[] => [
	// The registered block types can differ from one post to the next.
	getBlockTypeNames(),
	getBlockListSettings(state, rootClientId),
	readRecord(state, rootClientId ?? ''),
	state.settings.allowedBlockTypes,
	state.settings.templateLock,
	state.blockEditingModes,
];

function isAncestorAccepted(
	state: State,
	ancestor: AllowList,
	rootClientId: RootClientId,
): boolean {
	if (!rootClientId) {
		return checkAllowList(ancestor, null, false);
	}
	for (const container of [rootClientId, ...ancestorsOf(state, rootClientId)]) {
		if (checkAllowList(ancestor, getBlockName(state, container), false)) {
			return true;
		}
	}
	return false;
}

function isAllowedIn(state: State, blockType: BlockType, rootClientId: RootClientId): boolean {
	const { name } = blockType;
	const settings = getBlockListSettings(state, rootClientId);
	if (
		!checkAllowList(state.settings.allowedBlockTypes, name, true) ||
		getTemplateLock(state, rootClientId) ||
		getBlockEditingMode(state, rootClientId ?? '') === 'disabled' ||
		// A container accepts nothing until its view has stored which blocks it accepts.
		(rootClientId && !settings)
	) {
		return false;
	}
	const containerName = getBlockName(state, rootClientId);
	let containerAnswer = checkAllowList(
		containerName ? getBlockType(containerName)?.allowedBlocks : null,
		name,
		null,
	);
	if (containerAnswer !== false) {
		containerAnswer = checkAllowList(settings?.allowedBlocks, name, null) ?? containerAnswer;
	}
	const blockAnswer = checkAllowList(blockType.parent, containerName, null);
	if (blockType.ancestor && !isAncestorAccepted(state, blockType.ancestor, rootClientId)) {
		return false;
	}
	// If either the container or the block type explicitly allows the other, a refusal by the other side
	// doesn't count.
	return (containerAnswer === null && blockAnswer === null) || !!containerAnswer || !!blockAnswer;
}

function decideInsertion(
	state: State,
	nameOrType: string | BlockType,
	rootClientId: RootClientId,
): boolean {
	const blockType = typeof nameOrType === 'string' ? getBlockType(nameOrType) : nameOrType;
	return (
		Boolean(blockType) &&
		isAllowedIn(state, blockType!, rootClientId) &&
		Boolean(
			applyFilters('blockEditor.__unstableCanInsertBlockType', true, blockType, rootClientId, {
				getBlock: (clientId: string) => getBlock(state, clientId),
				getBlockParentsByBlockName: (clientId: string, names: string | readonly string[]) =>
					getBlockParentsByBlockName(state, clientId, names),
			}),
		)
	);
}

const canInsertCached = createSelector(decideInsertion, (state, _nameOrType, rootClientId) =>
	getInsertBlockTypeDependants(state, rootClientId),
);

/** Whether a container accepts blocks of this type. Without a container, whether the post itself does. */
export const canInsertBlockType = (
	state: State,
	nameOrType: string | BlockType,
	rootClientId: RootClientId = null,
): boolean => canInsertCached(state, nameOrType, rootClientId || null);

export const canInsertBlocks = (
	state: State,
	clientIds: readonly string[],
	rootClientId: RootClientId = null,
): boolean =>
	clientIds.every((id) => canInsertBlockType(state, getBlockName(state, id) ?? '', rootClientId));

/**
 * Makes a selector that tells whether a block may be moved or removed. The block's own lock decides, and
 * without one that of its container.
 */
const createPermission =
	(action: 'remove' | 'move', isForbiddenBy: (templateLock: TemplateLock) => boolean) =>
	(state: State, clientId: string, rootClientId: RootClientId = null): boolean => {
		if (!readRecord(state, clientId)) {
			return true;
		}
		const isLocked = getBlockLock(state, clientId)?.[action];
		return isLocked !== undefined
			? !isLocked
			: !isForbiddenBy(getTemplateLock(state, rootClientId)) &&
					getBlockEditingMode(state, rootClientId ?? '') !== 'disabled';
	};

export const canRemoveBlock = createPermission('remove', Boolean);
export const canMoveBlock = createPermission('move', (templateLock) => templateLock === 'all');

const forEvery =
	(isPermitted: typeof canRemoveBlock) =>
	(state: State, clientIds: readonly string[], rootClientId: RootClientId = null): boolean =>
		clientIds.every((clientId) => isPermitted(state, clientId, rootClientId));

export const canRemoveBlocks = forEvery(canRemoveBlock);
export const canMoveBlocks = forEvery(canMoveBlock);

/** Whether the given blocks, or else the selected ones, can be grouped. */
export const isGroupable = createRegistrySelector(
	(select) =>
		(state: State, clientIds: readonly string[] = []): boolean => {
			const ids = clientIds.length > 0 ? clientIds : getSelectedBlockClientIds(state);
			const container = getBlockRootClientId(state, ids[0]);
			const groupingBlock = select(blocksStore).getGroupingBlockName();
			return (
				ids.length > 0 &&
				Boolean(groupingBlock) &&
				canInsertBlockType(state, groupingBlock!, container) &&
				!ids.some((id) => needsOtherParent(getBlockName(state, id) ?? '', groupingBlock!)) &&
				canRemoveBlocks(state, ids, container)
			);
		},
);

/** Whether the given block, or else the selected one, can be replaced by its inner blocks. */
export const isUngroupable = createRegistrySelector(
	(select) =>
		(state: State, clientId: string | null = null): boolean => {
			const id = clientId ?? getSelectedBlockClientId(state);
			const name = getBlockName(state, id);
			return (
				id !== null &&
				name !== null &&
				(name === select(blocksStore).getGroupingBlockName() || hasUngroupTransform(name)) &&
				getBlockCount(state, id) > 0 &&
				isBlockValid(state, id) &&
				canRemoveBlock(state, id)
			);
		},
);
