import { type Block, createBlock, getBlockType } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import type { PickedMedia } from '@veltrane/host';
import { store } from '../store';
import { getFileAttributes } from './file-attributes';

/** What the block for a type of media holds of one. */
function getSource(media: PickedMedia): object {
	const { alt, caption, type, url } = media;
	if (type === 'file') return getFileAttributes(media);
	return type === 'image' ? { url, alt, ...(caption && { caption }) } : { src: url };
}

/** A block for media that no other one waits for, if there is one for their type. */
export function createMediaBlock(media: PickedMedia): Block | undefined {
	const name = `core/${media.type}`;
	return getBlockType(name) && createBlock(name, { id: media.id, ...getSource(media) });
}

/** Puts blocks behind the selected one, or behind the container that this stands in. */
export function insertAfterSelected(registry: Registry, blocks: Block[]): void {
	const { getBlockHierarchyRootClientId, getBlockIndex, getSelectedBlockClientId } =
		registry.select(store);
	const selected = getSelectedBlockClientId();
	const index = selected ? getBlockIndex(getBlockHierarchyRootClientId(selected)) + 1 : undefined;
	registry.dispatch(store).insertBlocks(blocks, index);
}
