import type { Select } from '@veltrane/data';
import { useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { store } from '../../store';
import { useCachedTruthy } from '../use-cached-truthy';
import { PlacePill } from './place-pill';

/** The selected block while it is a container or stands in one. */
function getPlacedBlock(select: Select): string | null {
	const { getBlockCount, getBlockHierarchyRootClientId, getSelectedBlockClientId } = select(store);
	const clientId = getSelectedBlockClientId();
	return clientId && getBlockCount(getBlockHierarchyRootClientId(clientId)) > 0 ? clientId : null;
}

/** How much of the post's edge the toolbar takes now. */
export const useFloatingToolbarHeight = (): number =>
	useSelect((select) => (getPlacedBlock(select) ? 60 : 0), []);

/** Where the selected block stands while it is in a container, and the way out of there. */
export function FloatingToolbar(): ReactNode {
	const shown = useSelect((select) => {
		const clientId = getPlacedBlock(select);
		return clientId && { clientId, parentId: select(store).getBlockRootClientId(clientId) };
	}, []);
	// A pill that fades away still says what it said.
	const place = useCachedTruthy(shown);
	return place && <PlacePill {...place} isShown={shown !== null} />;
}
