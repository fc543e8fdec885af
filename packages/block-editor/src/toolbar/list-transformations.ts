import { getBlockType } from '@veltrane/blocks';
import type { PickerOption } from '@veltrane/components';
import type { Registry } from '@veltrane/data';
import { __, sprintf } from '@veltrane/i18n';
import { store } from '../store';

/** Returns the block types that a block can be transformed to in its container, most used first. */
export function listTransformations(registry: Registry, clientId: string): PickerOption[] {
	const { getBlock, getBlockRootClientId, getBlockTransformItems } = registry.select(store);
	const block = getBlock(clientId);
	return block
		? getBlockTransformItems(block, getBlockRootClientId(clientId)).map(({ id, title = '' }) => ({
				value: id,
				label: getBlockType(block.name)?.splitsInto?.includes(id)
					? /* translators: %s: name of a kind of block. */ sprintf(__('%s blocks'), title)
					: title,
			}))
		: [];
}
