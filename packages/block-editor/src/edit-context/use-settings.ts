import { useSelect } from '@veltrane/data/react';
import { deprecated } from '@veltrane/deprecated';
import { unlock } from '../lock-unlock';
import { store } from '../store';
import type { Selectors } from '../store/actions/thunk';
import { useBlockEditContext } from './context';

/** Returns the values of settings for the current block, or for the editor outside of any block. */
export function useSettings(...paths: readonly string[]): readonly unknown[] {
	const { clientId = null } = useBlockEditContext();
	return useSelect(
		(select) => unlock<Selectors>(select(store)).getBlockSettings(clientId, ...paths),
		[clientId, ...paths],
	);
}

export function useSetting(path: string): unknown {
	deprecated('vt.blockEditor.useSetting', {
		since: '6.5',
		alternative: 'vt.blockEditor.useSettings',
	});
	return useSettings(path)[0];
}
