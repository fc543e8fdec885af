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
 * Puts new blocks in the place of others, made to fit there. When one can't, nothing changes, but for what
 * comes from the clipboard: the rest of that goes in. The writer hears of what is missing.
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
			// It got the parent that it needs, which was selected in its place.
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

/** Moves adjacent siblings to a place in the same or another container, if both allow it. */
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

/** The blocks with everything inside them, level by level, as removal rules get them. */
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

/** Removes blocks; `isForced` passes over the rules that would ask the user first. */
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
			// Together: undo brings back what was selected in the blocks as they were.
			if (selectPrevious) {
				dispatch.selectPreviousBlock(first, selectPrevious);
			}
			dispatch({ type: 'REMOVE_BLOCKS', clientIds: removed });
			dispatch.ensureDefaultBlock();
		});
	};
}

/** Copies blocks right after the last of them and returns the ids of the copies; nothing when none is allowed there. */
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
