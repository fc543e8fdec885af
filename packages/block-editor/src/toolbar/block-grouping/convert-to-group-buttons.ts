import { store as blocksStore, getBlockType } from '@veltrane/blocks';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { store } from '../../store';
import { getGroupingOptions } from './grouping';

/** Returns what a menu needs to group or ungroup blocks: the given ones, or else the selected ones. */
export const useConvertToGroupButtonProps = (given: readonly string[] = []) =>
	useSelect(
		(select) => {
			const selectors = select(store);
			const clientIds = given.length > 0 ? given : selectors.getSelectedBlockClientIds();
			const blocksSelection = selectors.getBlocksByClientId(clientIds);
			const isUngroupable = clientIds.length === 1 && selectors.isUngroupable(clientIds[0]);
			const type = getBlockType(blocksSelection[0]?.name ?? '');
			return {
				clientIds,
				blocksSelection,
				isGroupable: selectors.isGroupable(clientIds),
				isUngroupable,
				groupingBlockName: select(blocksStore).getGroupingBlockName(),
				onUngroup: isUngroupable && type?.transforms?.ungroup,
			};
		},
		[given.join()],
	);

/** Returns the menu options that group and ungroup blocks. */
export const useConvertToGroupButtons = ({ clientIds }: { clientIds: readonly string[] }) =>
	getGroupingOptions(useRegistry(), clientIds);
