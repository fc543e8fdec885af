import { useRegistry, useSelect } from '@veltrane/data/react';
import { useEffect } from 'react';
import { store } from '../store';
import type { BlockEditingMode } from '../store/state/types';
import { blockEditingModeKey, useBlockEditContext } from './context';

/** How far the block around can be edited, or outside any block the post. A given mode holds while the view is there. */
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
