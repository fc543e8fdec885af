import { type Block, createBlock, getBlockType } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import type { PickedMedia } from '@veltrane/host';
import { store } from '../store';
import { getFileAttributes } from './file-attributes';

/** A block for media that no other one waits for, if there is one for their type. */
export function createMediaBlock({ id, title, type, url }: PickedMedia): Block | undefined {
	const name = `core/${type}`;
	const source =
		type === 'file'
			? getFileAttributes({ url, title })
			: { [type === 'image' ? 'url' : 'src']: url };
	return getBlockType(name) && createBlock(name, { id, ...source });
}

/** Puts blocks behind the selected one, or behind the container that this stands in. */
export function insertAfterSelected(registry: Registry, blocks: Block[]): void {
	const { getBlockHierarchyRootClientId, getBlockIndex, getSelectedBlockClientId } =
		registry.select(store);
	const selected = getSelectedBlockClientId();
	const index = selected ? getBlockIndex(getBlockHierarchyRootClientId(selected)) + 1 : undefined;
	registry.dispatch(store).insertBlocks(blocks, index);
}
