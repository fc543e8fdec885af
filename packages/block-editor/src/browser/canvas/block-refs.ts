import {
	type RefCallback,
	useCallback,
	useContext,
	useMemo,
	useRef,
	useSyncExternalStore,
} from 'react';
import { BlockRefs } from '../../provider/block-refs-provider';

/** Returns a ref callback that registers an element as the block's element. */
export function useBlockRefProvider(clientId: string): RefCallback<HTMLElement> {
	const { refsMap } = useContext(BlockRefs);
	return useCallback(
		(element: HTMLElement) => {
			refsMap.set(clientId, element);
			return () => {
				// When a block moves, its new element may be registered before the old one is removed, and
				// has to stay registered.
				if (refsMap.get(clientId) === element) refsMap.delete(clientId);
			};
		},
		[refsMap, clientId],
	);
}

/** Returns a ref to the block's current element. The component doesn't render again when the element changes. */
export function useBlockRef(clientId: string): { readonly current: HTMLElement | null } {
	const { refsMap } = useContext(BlockRefs);
	const latestId = useRef(clientId);
	latestId.current = clientId;
	return useMemo(
		() => ({
			get current() {
				return refsMap.get(latestId.current) ?? null;
			},
		}),
		[refsMap],
	);
}

/** Returns the block's element. The component renders again when the element is added, removed or replaced. */
export function useBlockElement(clientId: string): HTMLElement | null {
	const { refsMap } = useContext(BlockRefs);
	const subscribe = useCallback(
		(onChange: () => void) => refsMap.subscribe(clientId, onChange),
		[refsMap, clientId],
	);
	return useSyncExternalStore(subscribe, () => refsMap.get(clientId) ?? null);
}
