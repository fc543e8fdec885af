import {
	type RefCallback,
	useCallback,
	useContext,
	useMemo,
	useRef,
	useSyncExternalStore,
} from 'react';
import { BlockRefs } from '../../provider/block-refs-provider';

/** The reference that makes an element known as the block's. */
export function useBlockRefProvider(clientId: string): RefCallback<HTMLElement> {
	const { refsMap } = useContext(BlockRefs);
	return useCallback(
		(element: HTMLElement) => {
			refsMap.set(clientId, element);
			return () => {
				// A block that moves may have its new element before the old one goes.
				if (refsMap.get(clientId) === element) refsMap.delete(clientId);
			};
		},
		[refsMap, clientId],
	);
}

/** Gives the block's element as it is when asked; the caller is not drawn again for it. */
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

/** The block's element; the caller is drawn again when that comes, goes or is another. */
export function useBlockElement(clientId: string): HTMLElement | null {
	const { refsMap } = useContext(BlockRefs);
	const subscribe = useCallback(
		(onChange: () => void) => refsMap.subscribe(clientId, onChange),
		[refsMap, clientId],
	);
	return useSyncExternalStore(subscribe, () => refsMap.get(clientId) ?? null);
}
