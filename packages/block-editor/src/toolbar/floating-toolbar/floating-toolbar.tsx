import { useSelect } from '@veltrane/data/react';
import { store as noticesStore } from '@veltrane/notices';
import type { ReactNode } from 'react';
import { Platform } from 'react-native';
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
	// Notices come at the top of the screen, where this stands on Android.
	const isCovered = useSelect(
		(select) => Platform.OS !== 'ios' && select(noticesStore).getNotices().length > 0,
		[],
	);
	// A pill that fades away still says what it said.
	const place = useCachedTruthy(shown);
	return place && <PlacePill {...place} isShown={shown !== null && !isCovered} />;
}
