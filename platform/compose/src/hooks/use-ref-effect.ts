import { useCallback, useRef } from 'react';
import type { DependencyList, RefCallback } from 'react';

/**
 * Returns a ref that calls `setUp` with the view to which it is attached. The clean-up function that `setUp`
 * may return is called when the view is detached or one of `deps` changes.
 */
export function useRefEffect<Node>(
	setUp: (node: Node) => (() => void) | void,
	deps: DependencyList,
): RefCallback<Node> {
	const cleanUp = useRef<(() => void) | void>(undefined);
	return useCallback((node: Node | null) => {
		cleanUp.current?.();
		cleanUp.current = node === null ? undefined : setUp(node);
		// oxlint-disable-next-line react-hooks/exhaustive-deps -- the caller names them
	}, deps);
}
