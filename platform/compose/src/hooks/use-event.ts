import { useCallback, useInsertionEffect, useRef } from 'react';

/**
 * A function that stays the same for the life of the view and always runs the latest `callback`.
 * For handlers and effects; not to be called while drawing.
 */
export function useEvent<Args extends unknown[], Result>(
	callback: (...args: Args) => Result,
): (...args: Args) => Result {
	const latest = useRef(callback);
	// Before layout effects and refs, which may already call it.
	useInsertionEffect(() => {
		latest.current = callback;
	});
	return useCallback((...args: Args) => latest.current(...args), []);
}
