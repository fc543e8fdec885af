import type { Select } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { store } from '../../store';
import { useCachedTruthy } from '../use-cached-truthy';
import { PlacePill } from './place-pill';

/** Returns the selected block if it is a container or inside one. */
function getPlacedBlock(select: Select): string | null {
	const { getBlockCount, getBlockHierarchyRootClientId, getSelectedBlockClientId } = select(store);
	const clientId = getSelectedBlockClientId();
	return clientId && getBlockCount(getBlockHierarchyRootClientId(clientId)) > 0 ? clientId : null;
}

/** Returns the height at the edge of the post that the toolbar currently covers. */
export const useFloatingToolbarHeight = (): number =>
	useSelect((select) => (getPlacedBlock(select) ? 60 : 0), []);

/** While the selected block is in a container, shows its position and a button that selects the container. */
export function FloatingToolbar(): ReactNode {
	const shown = useSelect((select) => {
		const clientId = getPlacedBlock(select);
		return clientId && { clientId, parentId: select(store).getBlockRootClientId(clientId) };
	}, []);
	// While the toolbar fades out, it keeps showing the last block.
	const place = useCachedTruthy(shown);
	return place && <PlacePill {...place} isShown={shown !== null} />;
}
