import { getBlockType, getGroupingBlockName, switchToBlockType } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { __ } from '@veltrane/i18n';
import { announceChange } from '../announce-change';
import { store } from '../../store';

/** Puts a block into a group of its own. */
export function groupBlock(registry: Registry, clientId: string): void {
	const block = registry.select(store).getBlock(clientId);
	const group = block && switchToBlockType(block, getGroupingBlockName()!);
	if (group) {
		const { replaceBlocks } = registry.dispatch(store);
		announceChange(registry, () => replaceBlocks(clientId, group), __('Block grouped'));
	}
}

/** Puts in a group's place what is in it, in the way of the group's type if it has one. */
export function ungroupBlock(registry: Registry, clientId: string): void {
	const block = registry.select(store).getBlock(clientId);
	if (block && block.innerBlocks.length > 0) {
		const ungroup = getBlockType(block.name)?.transforms?.ungroup;
		const blocks = ungroup ? ungroup(block.attributes, block.innerBlocks) : block.innerBlocks;
		const { replaceBlocks } = registry.dispatch(store);
		announceChange(registry, () => replaceBlocks(clientId, blocks), __('Block ungrouped'));
	}
}
