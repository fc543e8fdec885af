import type { BlockAttributeValues } from '@veltrane/blocks';
import { useSelect } from '@veltrane/data/react';
import { store } from '../../store';
import type { SettingsTree } from '../../styles/config/types';
import { pickAttributes } from '../../styles/supports/feature';

/** The props that all style panels share. */
export interface StylePanelProps {
	clientId: string;
	name: string;
	setAttributes: (attributes: BlockAttributeValues) => void;
	settings: SettingsTree;
}

/** Returns these attributes of a block. The object stays the same until one of them changes. */
export const useAttributes = (clientId: string, keys: readonly string[]): BlockAttributeValues =>
	useSelect(
		(select) => pickAttributes(select(store).getBlockAttributes(clientId) ?? {}, keys),
		[clientId, keys],
	);
