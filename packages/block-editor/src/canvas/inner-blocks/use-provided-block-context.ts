import { getBlockType } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import type { BlockContextValue } from '../../edit-context';
import { store } from '../../store';

/**
 * Returns the context values that a container provides to its inner blocks. The object stays the same until
 * one of them changes.
 */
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
