import { useEffect, useMemo } from 'react';

import { debounce, throttle } from '../debounce';
import type { Deferred } from '../debounce';
import { useEvent } from './use-event';

interface UnmountOption {
	/** What happens to a call still waiting when the view goes away. */
	onUnmount?: 'cancel' | 'flush';
}

function useDeferred<Args extends unknown[]>(
	defer: typeof debounce,
	callback: (...args: Args) => void,
	wait: number,
	onUnmount: 'cancel' | 'flush',
): Deferred<Args> {
	const latest = useEvent(callback);
	const deferred = useMemo(() => defer(latest, wait), [defer, latest, wait]);
	useEffect(() => () => deferred[onUnmount](), [deferred, onUnmount]);
	return deferred;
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
	return useDeferred(debounce, callback, wait, onUnmount);
}

/** Like `useDebounce`, for a callback that runs at once and then at most every `wait` ms. */
export function useThrottle<Args extends unknown[]>(
	callback: (...args: Args) => void,
	wait: number,
	{ onUnmount = 'cancel' }: UnmountOption = {},
): Deferred<Args> {
	return useDeferred(throttle, callback, wait, onUnmount);
}
