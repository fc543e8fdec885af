import { useCallback, useInsertionEffect, useRef } from 'react';

/**
 * Returns a function that stays the same for the life of the view and always runs the latest `callback`. It
 * is for handlers and effects, and must not be called during rendering.
 */
export function useEvent<Args extends unknown[], Result>(
	callback: (...args: Args) => Result,
): (...args: Args) => Result {
	const latest = useRef(callback);
	// The callback is stored in an insertion effect, because layout effects and refs run later and may
	// already call the function.
	useInsertionEffect(() => {
		latest.current = callback;
	});
	return useCallback((...args: Args) => latest.current(...args), []);
}
