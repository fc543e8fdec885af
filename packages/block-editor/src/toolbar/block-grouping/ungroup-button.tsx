import { store as blocksStore } from '@veltrane/blocks';
import { ToolbarButton, ToolbarGroup } from '@veltrane/components';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { ungroup } from '@veltrane/icons';
import type { ReactNode } from 'react';
import { store } from '../../store';

/** A toolbar button that dissolves a group. It is shown for groups only. */
export function UngroupButton({ clientId }: { clientId: string }): ReactNode {
	const registry = useRegistry();
	const isGroup = useSelect(
		(select) => {
			const { getBlockCount, getBlockName } = select(store);
			return (
				getBlockName(clientId) === select(blocksStore).getGroupingBlockName() &&
				getBlockCount(clientId) > 0
			);
		},
		[clientId],
	);
	if (!isGroup) {
		return null;
	}
	const dissolve = () => {
		const { getBlocks } = registry.select(store);
		registry.dispatch(store).replaceBlocks(clientId, getBlocks(clientId), undefined, -1);
	};
	return (
		<ToolbarGroup>
			<ToolbarButton title={__('Ungroup')} icon={ungroup} onClick={dissolve} />
		</ToolbarGroup>
	);
}
