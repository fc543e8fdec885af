import { useSelect } from '@veltrane/data/react';
import type { ReactNode } from 'react';
import { store } from '../../store';
import { useCachedTruthy } from '../use-cached-truthy';
import { PlacePill } from './place-pill';

/** Where the selected block stands while it is in a container, and the way out of there. */
export function FloatingToolbar(): ReactNode {
	const shown = useSelect((select) => {
		const selectors = select(store);
		const clientId = selectors.getSelectedBlockClientId();
		return clientId &&
			selectors.getBlockCount(selectors.getBlockHierarchyRootClientId(clientId)) > 0
			? { clientId, parentId: selectors.getBlockRootClientId(clientId) }
			: null;
	}, []);
	// A pill that fades away still says what it said.
	const place = useCachedTruthy(shown);
	return place && <PlacePill {...place} isShown={shown !== null} />;
}
