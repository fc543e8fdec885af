import { getBlockType } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import type { BlockContextValue } from '../../edit-context';
import { store } from '../../store';

/** What a container tells the blocks inside it; the same object until one of those values changes. */
export const useProvidedBlockContext = (clientId: string): BlockContextValue | undefined =>
	useSelect(
		(select) => {
			const { getBlockName, getBlockAttributes } = select(store);
			const provided = Object.entries(
				getBlockType(getBlockName(clientId) ?? '')?.providesContext ?? {},
			);
			const attributes = getBlockAttributes(clientId);
			return attributes && provided.length > 0
				? Object.fromEntries(provided.map(([name, key]) => [name, attributes[key]]))
				: undefined;
		},
		[clientId],
	);
