import type { Block } from '@veltrane/blocks';
import { sameEnd, sameStart } from '@veltrane/rich-text';

/** What leads from one tree of blocks to another. */
export interface Changes {
	/** Blocks that are others now, or no longer there, as they were. */
	readonly before: Map<string, Block>;
	/** Blocks that are others now, or new, as they are. */
	readonly after: Map<string, Block>;
	/** By the block that they stand in, the lists that have another order or other members. */
	readonly lists: Map<string, string[]>;
}

/** All that is different, inner blocks too. Lists are told apart by the identity of their blocks. */
export function findChanges(
	was: readonly Block[],
	now: readonly Block[],
	parent = '',
	changes: Changes = { before: new Map(), after: new Map(), lists: new Map() },
): Changes {
	const start = sameStart(was, now);
	const end = sameEnd(was, now, Math.min(was.length, now.length) - start);
	const former = was.slice(start, was.length - end);
	const current = now.slice(start, now.length - end);
	const isSameList =
		former.length === current.length &&
		former.every(({ clientId }, index) => clientId === current[index]!.clientId);
	if (!isSameList && now.length > 0) {
		changes.lists.set(
			parent,
			now.map(({ clientId }) => clientId),
		);
	}
	const left = new Map(former.map((block) => [block.clientId, block]));
	for (const block of former) {
		changes.before.set(block.clientId, block);
	}
	for (const block of current) {
		const { clientId, innerBlocks } = block;
		changes.after.set(clientId, block);
		findChanges(left.get(clientId)?.innerBlocks ?? [], innerBlocks, clientId, changes);
		left.delete(clientId);
	}
	for (const { clientId, innerBlocks } of left.values()) {
		findChanges(innerBlocks, [], clientId, changes);
	}
	return changes;
}

/** The order of the blocks in each of the lists, by the block that they stand in. */
export function listOrders(
	blocks: readonly Block[],
	lists: Map<string, string[]>,
	parent = '',
): void {
	lists.set(
		parent,
		blocks.map(({ clientId }) => clientId),
	);
	blocks.forEach(({ clientId, innerBlocks }) => listOrders(innerBlocks, lists, clientId));
}
