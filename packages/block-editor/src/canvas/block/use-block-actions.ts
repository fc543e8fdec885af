import { type Block, isUnmodifiedDefaultBlock } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { useRegistry } from '@veltrane/data/react';
import { useMemo } from 'react';
import { getPositionAfter } from '../../inserter/insertion-position';
import { store } from '../../store';
import type { InsertionMeta } from '../../store/actions/insert';
import type { InitialPosition } from '../../store/state/actions';
import { mergeAcross } from './merge-across';

type Attributes = Block['attributes'];

/** The actions that a block's view can call. Each reads the current state of the store when it is called. */
export interface BlockActions {
	/** Sets attributes of the block. If it is one of several selected blocks, sets them on all of these. */
	setAttributes(attributes: Attributes): void;
	onInsertBlocks(blocks: Block[], index?: number): void;
	onInsertBlocksAfter(blocks: Block | Block[]): void;
	onMerge(forward: boolean): void;
	onReplace(
		blocks: Block | Block[],
		indexToSelect?: number,
		initialPosition?: InitialPosition,
		meta?: InsertionMeta,
	): void;
	onRemove(): void;
	onFocus(): void;
	toggleSelection(isSelectionEnabled?: boolean): void;
}

export function createBlockActions(registry: Registry, clientId: string): BlockActions {
	const select = registry.select(store);
	const dispatch = registry.dispatch(store);
	const container = () => select.getBlockRootClientId(clientId);
	return {
		setAttributes(attributes) {
			const selected = select.getMultiSelectedBlockClientIds();
			// A block outside of the selection can set attributes too, such as after an upload. Then only
			// this block changes.
			const clientIds = selected.includes(clientId) ? selected : [clientId];
			dispatch.updateBlockAttributes(clientIds, attributes);
		},
		onInsertBlocks: (blocks, index) => dispatch.insertBlocks(blocks, index, container()),
		onInsertBlocksAfter(blocks) {
			const next = { rootClientId: container(), index: select.getBlockIndex(clientId) + 1 };
			const fits = [blocks]
				.flat()
				.every(({ name }) => select.canInsertBlockType(name, next.rootClientId));
			// No text can follow a picture within a gallery. The text then follows the gallery.
			const place = (!fits && getPositionAfter(registry.select, clientId)) || next;
			dispatch.insertBlocks(blocks, place.index, place.rootClientId);
		},
		onMerge: (forward) => mergeAcross(registry, clientId, forward),
		onReplace(blocks, indexToSelect, initialPosition, meta) {
			const last = Array.isArray(blocks) ? blocks.at(-1) : blocks;
			if (last && !isUnmodifiedDefaultBlock(last)) {
				dispatch.__unstableMarkLastChangeAsPersistent();
			}
			dispatch.replaceBlocks([clientId], blocks, indexToSelect, initialPosition, meta);
		},
		onRemove: () => dispatch.removeBlock(clientId),
		onFocus() {
			// The block may have been removed right after the touch.
			if (select.getBlockName(clientId) && !select.isBlockSelected(clientId)) {
				dispatch.selectBlock(clientId);
			}
		},
		toggleSelection: (isSelectionEnabled) => void dispatch.toggleSelection(isSelectionEnabled),
	};
}

/** Returns the block's actions. The functions stay the same for the same block. */
export function useBlockActions(clientId: string): BlockActions {
	const registry = useRegistry();
	return useMemo(() => createBlockActions(registry, clientId), [registry, clientId]);
}
