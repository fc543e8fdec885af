import { __experimentalGetBlockLabel as getBlockLabel, getBlockType } from '@veltrane/blocks';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { useEffect, useRef } from 'react';
import { store } from '../store';
import { announceSelectedBlock } from './announce-selected-block';

/** Names the selected block by its kind and place. A screen reader hears it anew whenever one of them changes. */
export function useSpokenPlace(clientId: string): string {
	const registry = useRegistry();
	const label = useSelect(
		(select) => {
			const { getBlockAttributes, getBlockIndex, getBlockName } = select(store);
			const type = getBlockType(getBlockName(clientId) ?? '');
			const kind = type ? getBlockLabel(type, getBlockAttributes(clientId) ?? {}, 'kind') : '';
			return sprintf(__('%1$s Block. Row %2$d'), kind, getBlockIndex(clientId) + 1);
		},
		[clientId],
	);
	const last = useRef({ clientId, label });
	useEffect(() => {
		const { current: before } = last;
		last.current = { clientId, label };
		if (before.clientId === clientId && before.label !== label) announceSelectedBlock(registry);
	}, [clientId, label, registry]);
	return label;
}
