import type { BlockAttributeValues } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { store } from '../../store';
import type { SettingsTree } from '../../styles/config/types';
import { pickAttributes } from '../../styles/supports/feature';

/** What each panel of a block's style gets. */
export interface StylePanelProps {
	clientId: string;
	name: string;
	setAttributes: (attributes: BlockAttributeValues) => void;
	settings: SettingsTree;
}

/** These attributes of a block, the same object until one of them changes. */
export const useAttributes = (clientId: string, keys: readonly string[]): BlockAttributeValues =>
	useSelect(
		(select) => pickAttributes(select(store).getBlockAttributes(clientId) ?? {}, keys),
		[clientId, keys],
	);
