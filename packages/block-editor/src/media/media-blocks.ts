import { type Block, createBlock, getBlockType } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import type { PickedMedia } from '@veltrane/host';
import { store } from '../store';
import { getFileAttributes } from './file-attributes';

/**
 * Returns the attributes in which a block stores the medium's address and texts. They depend on the type of
 * the medium.
 */
function getSource(media: PickedMedia): object {
	const { alt, caption, type, url } = media;
	if (type === 'file') return getFileAttributes(media);
	return type === 'image' ? { url, alt, ...(caption && { caption }) } : { src: url };
}

/** Creates a new block for a medium. Returns undefined if there is no block type for this type of media. */
export function createMediaBlock(media: PickedMedia): Block | undefined {
	const name = `core/${media.type}`;
	return getBlockType(name) && createBlock(name, { id: media.id, ...getSource(media) });
}

/** Inserts blocks after the selected block or, if that is in a container, after the outermost container. */
export function insertAfterSelected(registry: Registry, blocks: Block[]): void {
	const { getBlockHierarchyRootClientId, getBlockIndex, getSelectedBlockClientId } =
		registry.select(store);
	const selected = getSelectedBlockClientId();
	const index = selected ? getBlockIndex(getBlockHierarchyRootClientId(selected)) + 1 : undefined;
	registry.dispatch(store).insertBlocks(blocks, index);
}
