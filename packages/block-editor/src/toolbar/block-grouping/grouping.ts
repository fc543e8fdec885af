import { getBlockType, getGroupingBlockName, switchToBlockType } from '@veltrane/blocks';
import type { Registry } from '@veltrane/data';
import { __, _x } from '@veltrane/i18n';
import { announceChange } from '../announce-change';
import { store } from '../../store';

/** Puts the blocks into a new group. */
function groupBlocks(registry: Registry, clientIds: readonly string[]): void {
	const blocks = registry.select(store).getBlocksByClientId(clientIds);
	const group = switchToBlockType(
		blocks.filter((block) => block !== null),
		getGroupingBlockName()!,
	);
	if (group) {
		const { replaceBlocks } = registry.dispatch(store);
		announceChange(registry, () => replaceBlocks(clientIds, group), __('Block grouped'));
	}
}

/** Replaces a group by its inner blocks, or by the result of its type's own `ungroup` transform. */
function ungroupBlock(registry: Registry, clientId?: string): void {
	const block = registry.select(store).getBlock(clientId ?? '');
	if (block && block.innerBlocks.length > 0) {
		const ungroup = getBlockType(block.name)?.transforms?.ungroup;
		const blocks = ungroup ? ungroup(block.attributes, block.innerBlocks) : block.innerBlocks;
		const { replaceBlocks } = registry.dispatch(store);
		announceChange(registry, () => replaceBlocks(block.clientId, blocks), __('Block ungrouped'));
	}
}

/** Returns the menu options that group and ungroup blocks. */
export const getGroupingOptions = (registry: Registry, clientIds: readonly string[]) => ({
	group: {
		value: 'groupButtonOption',
		label: _x('Group', 'verb'),
		onSelect: () => groupBlocks(registry, clientIds),
	},
	ungroup: {
		value: 'ungroupButtonOption',
		label: _x(
			'Ungroup',
			'Ungrouping blocks from within a grouping block back into individual blocks within the Editor',
		),
		onSelect: () => ungroupBlock(registry, clientIds[0]),
	},
});
