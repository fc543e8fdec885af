import { IsInPage, store } from '@veltrane/block-editor';
import { hasBlockSupport } from '@veltrane/blocks';
import { useRegistry } from '@veltrane/data/react';
import { useContext } from 'react';

/**
 * Returns what Enter does in an empty paragraph in a browser: if the paragraph is the last line of a quote or a group, it
 * leaves the container, as an empty item leaves its list. The function returns whether it did.
 */
export function useLeaveContainer(clientId: string, isEmpty: boolean): (() => boolean) | undefined {
	const registry = useRegistry();
	const isInPage = useContext(IsInPage);
	if (!isInPage || !isEmpty) return undefined;
	return () => {
		const { getBlockIndex, getBlockName, getBlockOrder, getBlockRootClientId } =
			registry.select(store);
		const container = getBlockRootClientId(clientId);
		const lines = getBlockOrder(container);
		const isLeft = hasBlockSupport(getBlockName(container) ?? '', '__experimentalOnEnter');
		if (!container || !isLeft || lines.length === 1 || lines.at(-1) !== clientId) return false;
		const outside = getBlockRootClientId(container) ?? '';
		const index = getBlockIndex(container) + 1;
		registry.dispatch(store).moveBlockToPosition(clientId, container, outside, index);
		return getBlockRootClientId(clientId) !== container;
	};
}
