import { useRegistry, useSelect } from '@veltrane/data/react';
import { useEffect } from 'react';
import { store } from '../store';
import type { BlockEditingMode } from '../store/state/types';
import { blockEditingModeKey, useBlockEditContext } from './context';

/**
 * Returns the editing mode of the current block, or that of the post outside of any block. With `mode`, also
 * sets that mode until the view is unmounted.
 */
export function useBlockEditingMode(mode?: BlockEditingMode): BlockEditingMode | undefined {
	const { clientId = '', [blockEditingModeKey]: own } = useBlockEditContext();
	const registry = useRegistry();
	useEffect(() => {
		if (!mode) return undefined;
		registry.dispatch(store).setBlockEditingMode(clientId, mode);
		return () => void registry.dispatch(store).unsetBlockEditingMode(clientId);
	}, [registry, clientId, mode]);
	const ofPost = useSelect(
		(select) => (clientId ? undefined : select(store).getBlockEditingMode()),
		[clientId],
	);
	return clientId ? own : ofPost;
}
