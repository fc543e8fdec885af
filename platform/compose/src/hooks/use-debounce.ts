import { useEffect, useMemo } from 'react';

import { debounce } from '../debounce';
import type { Deferred } from '../debounce';
import { useEvent } from './use-event';

interface UnmountOption {
	/** What happens to a call still waiting when the view goes away. */
	onUnmount?: 'cancel' | 'flush';
}

/**
 * The latest `callback`, debounced; the returned function is the same at every drawing. A waiting
 * call is dropped when the view goes away: ask for "flush" where it carries something of the user's.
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
