import {
	type Block,
	__experimentalCloneSanitizedBlock as cloneSanitizedBlock,
	hasBlockSupport,
} from '@veltrane/blocks';
import { asList } from '../list';
import type { InitialPosition } from '../state/actions';
import { ROOT } from '../state/block-tree';
import type { RemovalPrompt, RootClientId } from '../state/types';
import { fitBlocks, tellRefused } from './fit-blocks';
import type { InsertionMeta } from './insert';
import type { Selectors, Thunk } from './thunk';

type ClientIds = string | readonly string[];

/**
 * Replaces blocks by others, which are converted where the container doesn't accept them. If one can't be
 * converted, nothing changes. Pasted blocks are the exception: those that fit are inserted, and a notice
 * tells the user which ones are missing.
 */
export function replaceBlocks(
	clientIds: ClientIds,
	blocks: Block | readonly Block[],
	indexToSelect?: number,
	initialPosition: InitialPosition = 0,
	meta?: InsertionMeta,
): Thunk {
	return ({ select, dispatch, registry }) => {
		const replaced = asList(clientIds);
		const replacements = asList(blocks);
		const container = select.getBlockRootClientId(replaced[0]);
		const { fitting, refused, counts } = fitBlocks(select, replacements, container, replaced);
		tellRefused(registry, refused);
		const isPartWelcome = meta?.pasted && fitting.length > replacements.length - meta.pasted;
		if (refused.length > 0 && !isPartWelcome) {
			return;
		}
		const count = counts[indexToSelect ?? -1];
		const chosen = replacements[indexToSelect ?? replacements.length - 1];
		const hasCaret = replaced.includes(select.getSelectionStart().clientId ?? '');
		registry.batch(() => {
			dispatch({
				type: 'REPLACE_BLOCKS',
				clientIds: replaced,
				blocks: fitting,
				time: Date.now(),
				indexToSelect: count && count - 1,
				initialPosition,
				meta,
			});
			const parent = chosen && select.getBlockRootClientId(chosen.clientId);
			// If the chosen block got a parent that its type requires, that parent was selected instead. So
			// the chosen block is selected now.
			if (hasCaret && parent && parent !== container) {
				dispatch.selectBlock(chosen.clientId, initialPosition);
			}
			dispatch.ensureDefaultBlock();
		});
	};
}

export const replaceBlock = (clientIds: ClientIds, blocks: Block | readonly Block[]): Thunk =>
	replaceBlocks(clientIds, blocks);

function isInside(select: Selectors, container: string, clientIds: readonly string[]): boolean {
	const moved = new Set(clientIds);
	return moved.has(container) || select.getBlockParents(container).some((id) => moved.has(id));
}

/** Moves adjacent siblings to an index in the same or another container, if both containers allow that. */
export function moveBlocksToPosition(
	clientIds: readonly string[],
	fromRootClientId: string = ROOT,
	toRootClientId: string = ROOT,
	index?: number,
): Thunk {
	return ({ select, dispatch }) => {
		const isAllowed =
			select.canMoveBlocks(clientIds, fromRootClientId) &&
			(fromRootClientId === toRootClientId ||
				(select.canRemoveBlocks(clientIds, fromRootClientId) &&
					select.canInsertBlocks(clientIds, toRootClientId) &&
					!isInside(select, toRootClientId, clientIds)));
		if (isAllowed) {
			dispatch({
				type: 'MOVE_BLOCKS_TO_POSITION',
				fromRootClientId,
				toRootClientId,
				clientIds,
				index,
			});
		}
	};
}

export const moveBlockToPosition = (
	clientId: string,
	fromRootClientId?: string,
	toRootClientId?: string,
	index?: number,
): Thunk => moveBlocksToPosition([clientId], fromRootClientId, toRootClientId, index);

const moveByOne =
	(type: 'MOVE_BLOCKS_UP' | 'MOVE_BLOCKS_DOWN') =>
	(clientIds: ClientIds, rootClientId?: RootClientId): Thunk =>
	({ select, dispatch }) => {
		const moved = asList(clientIds);
		if (select.canMoveBlocks(moved, rootClientId)) {
			dispatch({ type, clientIds: moved, rootClientId });
		}
	};

export const moveBlocksUp = moveByOne('MOVE_BLOCKS_UP');
export const moveBlocksDown = moveByOne('MOVE_BLOCKS_DOWN');

export const removeBlocks = (clientIds: ClientIds, selectPrevious: boolean = true): Thunk =>
	privateRemoveBlocks(clientIds, selectPrevious);

export const removeBlock = (clientId: string, selectPrevious?: boolean): Thunk =>
	removeBlocks([clientId], selectPrevious);

/**
 * Returns the blocks and all their descendants without inner blocks, level by level. Removal rules get them
 * in this form.
 */
function listWithDescendants(
	select: Selectors,
	clientIds: readonly string[],
): Omit<Block, 'innerBlocks'>[] {
	const queue = clientIds.map((id) => select.getBlock(id)).filter((block) => block !== null);
	for (let index = 0; index < queue.length; index++) {
		queue.push(...queue[index]!.innerBlocks);
	}
	return queue.map(({ innerBlocks: _innerBlocks, ...block }) => block);
}

function findObjection(select: Selectors, clientIds: readonly string[]): string | undefined {
	const rules = select.getBlockRemovalRules();
	if (!rules) {
		return undefined;
	}
	const blocks = listWithDescendants(select, clientIds);
	for (const { callback } of rules) {
		const message = callback(blocks);
		if (message) {
			return message;
		}
	}
	return undefined;
}

/** Removes blocks. With `isForced`, the removal rules that would ask the user to confirm are skipped. */
export function privateRemoveBlocks(
	clientIds: ClientIds | null | undefined,
	selectPrevious: boolean = true,
	isForced: boolean = false,
): Thunk {
	return ({ select, dispatch, registry }) => {
		const removed = clientIds ? asList(clientIds) : [];
		const [first] = removed;
		if (!first || !select.canRemoveBlocks(removed, select.getBlockRootClientId(first))) {
			return;
		}
		const message = isForced ? undefined : findObjection(select, removed);
		if (message) {
			const prompt: RemovalPrompt = { clientIds: removed, selectPrevious, message };
			dispatch({ type: 'DISPLAY_BLOCK_REMOVAL_PROMPT', ...prompt });
			return;
		}
		registry.batch(() => {
			// Batched with the removal, so that undo restores the selection from before both changes.
			if (selectPrevious) {
				dispatch.selectPreviousBlock(first, selectPrevious);
			}
			dispatch({ type: 'REMOVE_BLOCKS', clientIds: removed });
			dispatch.ensureDefaultBlock();
		});
	};
}

/**
 * Inserts copies of the blocks right after the last of them, and returns the ids of the copies. Returns
 * undefined when the container doesn't accept them.
 */
export function duplicateBlocks(
	clientIds: readonly string[] | null | undefined,
	updateSelection: boolean = true,
): Thunk<string[] | undefined> {
	return ({ select, dispatch }) => {
		const [first] = clientIds ?? [];
		const last = clientIds?.at(-1);
		if (!clientIds || !first || !last) {
			return undefined;
		}
		const blocks = select.getBlocksByClientId(clientIds).filter((block) => block !== null);
		const canCopy =
			blocks.length === clientIds.length &&
			blocks.every((block) => hasBlockSupport(block.name, 'multiple', true));
		if (!canCopy) {
			return undefined;
		}
		const copies = blocks.map((block) => cloneSanitizedBlock(block));
		const container = select.getBlockRootClientId(first);
		dispatch.insertBlocks(copies, select.getBlockIndex(last) + 1, container, updateSelection);
		const inserted = copies
			.map((copy) => copy.clientId)
			.filter((copy) => select.getBlockRootClientId(copy) !== null);
		if (inserted.length > 1 && updateSelection) {
			dispatch.multiSelect(inserted[0]!, inserted.at(-1)!);
		}
		return inserted.length > 0 ? inserted : undefined;
	};
}
