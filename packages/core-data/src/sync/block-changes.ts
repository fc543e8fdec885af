import type { Block } from '@veltrane/blocks';
import { sameEnd, sameStart } from '@veltrane/rich-text';

/** The differences between two versions of a tree of blocks. */
export interface Changes {
	/** The blocks that were changed or deleted, as they were before, by id. */
	readonly before: Map<string, Block>;
	/** The blocks that were changed or added, as they are now, by id. */
	readonly after: Map<string, Block>;
	/**
	 * For each parent whose inner blocks were added, removed or moved, the ids of its inner blocks in their
	 * new order. The parent of the top-level blocks is ''.
	 */
	readonly orders: Map<string, string[]>;
}

/**
 * Returns the differences between two lists of blocks, including those of their inner blocks. Blocks are
 * compared by identity, as an unchanged block stays the same object.
 */
export function findChanges(
	was: readonly Block[],
	now: readonly Block[],
	parent = '',
	changes: Changes = { before: new Map(), after: new Map(), orders: new Map() },
): Changes {
	const start = sameStart(was, now);
	const end = sameEnd(was, now, Math.min(was.length, now.length) - start);
	const former = was.slice(start, was.length - end);
	const current = now.slice(start, now.length - end);
	const isSameList =
		former.length === current.length &&
		former.every(({ clientId }, index) => clientId === current[index]!.clientId);
	if (!isSameList && now.length > 0) {
		changes.orders.set(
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

/** Adds an entry to `orders` for each parent in the tree, with the ids of its inner blocks in order. */
export function addOrders(
	blocks: readonly Block[],
	orders: Map<string, string[]>,
	parent = '',
): void {
	orders.set(
		parent,
		blocks.map(({ clientId }) => clientId),
	);
	blocks.forEach(({ clientId, innerBlocks }) => addOrders(innerBlocks, orders, clientId));
}
