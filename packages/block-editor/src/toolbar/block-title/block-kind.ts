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
	/** What the block is within its type, where its attributes say so. */
	variation?: BlockVariation;
	attributes: BlockAttributeValues;
}

/** What kind of block it is; null when the block is gone or its type is unknown. */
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
