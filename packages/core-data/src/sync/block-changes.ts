import type { Block } from '@veltrane/blocks';
import { sameEnd, sameStart } from '@veltrane/rich-text';

/** The changes that make another tree of blocks of one. */
export interface Changes {
	/** By id, the blocks that were changed or deleted, as they were. */
	readonly before: Map<string, Block>;
	/** By id, the blocks that were changed or added, as they are now. */
	readonly after: Map<string, Block>;
	/** By the id of their parent, the ids of inner blocks whose order or number has changed. */
	readonly orders: Map<string, string[]>;
}

/** Finds all changes, those of inner blocks too. A block that is still the same object hasn't changed. */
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

/** Adds the order of all blocks to `orders`, by the id of their parent. */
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
