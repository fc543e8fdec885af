import { type Block, cloneBlock } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { store } from '../../store';

/** What the user dragged: adjacent blocks of the post, or new blocks. */
export type DropInformation =
	| { type: 'block'; srcClientIds: readonly string[]; srcRootClientId: string }
	| { type: 'inserter'; blocks: readonly Block[] };

interface DropTarget {
	targetRootClientId: string;
	/** The index is counted while the dragged blocks are still at their old position. */
	targetBlockIndex: number;
}

/** Moves or inserts the dragged blocks at the drop position. */
export function onBlockDrop(registry: Registry, drop: DropInformation & DropTarget): void {
	const { targetRootClientId, targetBlockIndex } = drop;
	const { clearSelectedBlock, insertBlocks, moveBlocksToPosition } = registry.dispatch(store);
	if (drop.type === 'inserter') {
		// The list is empty if all uploads of dropped files failed. The selection then stays, as the user may
		// have continued writing.
		if (drop.blocks.length === 0) return;
		const blocks = drop.blocks.map((block) => cloneBlock(block));
		void clearSelectedBlock();
		insertBlocks(blocks, targetBlockIndex, targetRootClientId, true, null);
		return;
	}
	const { srcClientIds, srcRootClientId } = drop;
	const places = srcClientIds.map((clientId) => registry.select(store).getBlockIndex(clientId));
	const isSameRoot = srcRootClientId === targetRootClientId;
	// Within one container, the blocks are taken out first, which lowers the index of all blocks after them.
	const given = isSameRoot ? places.filter((place) => place < targetBlockIndex).length : 0;
	const index = targetBlockIndex - given;
	// Nothing is moved if the host removed a block during the drag, or if the position is unchanged, which
	// would add an empty undo step.
	if (!places.includes(-1) && !(isSameRoot && index === places[0])) {
		moveBlocksToPosition(srcClientIds, srcRootClientId, targetRootClientId, index);
	}
}
