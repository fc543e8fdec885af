import { type Block, cloneBlock } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { store } from '../../store';

/** What was dragged: neighbours in the post, or new blocks. */
export type DropInformation =
	| { type: 'block'; srcClientIds: readonly string[]; srcRootClientId: string }
	| { type: 'inserter'; blocks: readonly Block[] };

interface DropTarget {
	targetRootClientId: string;
	/** Counts the dragged blocks where they still are. */
	targetBlockIndex: number;
}

/** Puts what was dragged into the place where it is let go. */
export function onBlockDrop(registry: Registry, drop: DropInformation & DropTarget): void {
	const { targetRootClientId, targetBlockIndex } = drop;
	const { clearSelectedBlock, insertBlocks, moveBlocksToPosition } = registry.dispatch(store);
	if (drop.type === 'inserter') {
		// Dropped files whose uploads failed: whoever went on writing meanwhile keeps the caret.
		if (drop.blocks.length === 0) return;
		const blocks = drop.blocks.map((block) => cloneBlock(block));
		void clearSelectedBlock();
		insertBlocks(blocks, targetBlockIndex, targetRootClientId, true, null);
		return;
	}
	const { srcClientIds, srcRootClientId } = drop;
	const places = srcClientIds.map((clientId) => registry.select(store).getBlockIndex(clientId));
	const isSameRoot = srcRootClientId === targetRootClientId;
	// There they give up their own places first.
	const given = isSameRoot ? places.filter((place) => place < targetBlockIndex).length : 0;
	const index = targetBlockIndex - given;
	// The host may have taken a block away under the finger; and without a move there is nothing to undo.
	if (!places.includes(-1) && !(isSameRoot && index === places[0])) {
		moveBlocksToPosition(srcClientIds, srcRootClientId, targetRootClientId, index);
	}
}
