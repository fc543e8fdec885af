import { useSelect } from '@veltrane/data/react';
import type { ReactNode, RefObject } from 'react';
import type { View } from 'react-native';
import { BlockControls } from '../block-controls';
import { store } from '../store';

export interface BlockToolbarProps {
	/** The view that menus may point at. */
	anchorNodeRef?: RefObject<View | null>;
}

/** What can be done to the selected block. */
export function BlockToolbar(_props: BlockToolbarProps): ReactNode {
	const isUsable = useSelect((select) => {
		const { getBlockMode, getSelectedBlockClientId, isBlockValid } = select(store);
		const clientId = getSelectedBlockClientId();
		return clientId !== null && isBlockValid(clientId) && getBlockMode(clientId) === 'visual';
	}, []);
	return (
		isUsable && (
			<>
				<BlockControls.Slot group="block" />
				<BlockControls.Slot />
				<BlockControls.Slot group="inline" />
				<BlockControls.Slot group="other" />
			</>
		)
	);
}
