import { __experimentalGetBlockLabel as getBlockLabel } from '@veltrane/blocks';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { __, sprintf } from '@veltrane/i18n';
import { useEffect, useRef } from 'react';
import { store } from '../store';
import { announceSelectedBlock } from './announce-selected-block';
import { getBlockKind } from './block-title/block-kind';

/**
 * Returns a label with the selected block's type and position. Whenever the label changes, the screen reader
 * speaks it.
 */
export function useSpokenPlace(clientId: string): string {
	const registry = useRegistry();
	const label = useSelect(
		(select) => {
			const { type, variation, attributes } = getBlockKind(select, clientId) ?? {};
			const kind = variation?.title ?? (type ? getBlockLabel(type, attributes!, 'kind') : '');
			const row = select(store).getBlockIndex(clientId) + 1;
			return sprintf(__('%1$s Block. Row %2$d'), kind, row);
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
