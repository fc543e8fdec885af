import {
	type BlockAttributeValues,
	type BlockType,
	type BlockVariation,
	store as blocksStore,
	getBlockType,
} from '@veltrane/blocks';
import type { Select } from '@veltrane/data';
import { store } from '../../store';

interface BlockKind {
	type: BlockType;
	/** The variation of the block type that matches the block's attributes. */
	variation?: BlockVariation;
	attributes: BlockAttributeValues;
}

/**
 * Returns a block's type, variation and attributes. Returns null if the block was removed or its type is
 * unknown.
 */
export function getBlockKind(select: Select, clientId?: string | null): BlockKind | null {
	const { getBlockAttributes, getBlockName } = select(store);
	const attributes = clientId ? getBlockAttributes(clientId) : null;
	const type = getBlockType(getBlockName(clientId) ?? '');
	return attributes && type
		? {
				type,
				variation: select(blocksStore).getActiveBlockVariation(type.name, attributes),
				attributes,
			}
		: null;
}
