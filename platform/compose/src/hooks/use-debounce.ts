import { useEffect, useMemo } from 'react';

import { debounce } from '../debounce';
import type { Deferred } from '../debounce';
import { useEvent } from './use-event';

interface UnmountOption {
	/** What happens to a waiting call when the view is unmounted. */
	onUnmount?: 'cancel' | 'flush';
}

/**
 * Returns a debounced function that calls the latest `callback`. The function stays the same between
 * renderings. A waiting call is dropped when the view is unmounted: use "flush" if the call carries something
 * that the user entered.
 */
export function useDebounce<Args extends unknown[]>(
	callback: (...args: Args) => void,
	wait: number,
	{ onUnmount = 'cancel' }: UnmountOption = {},
): Deferred<Args> {
	const latest = useEvent(callback);
	const debounced = useMemo(() => debounce(latest, wait), [latest, wait]);
	useEffect(() => () => debounced[onUnmount](), [debounced, onUnmount]);
	return debounced;
}
