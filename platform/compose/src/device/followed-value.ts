import { useSyncExternalStore } from 'react';

/**
 * Creates a hook that returns a value kept outside the views. `follow` is called once, when the value is
 * first read, and updates the value for the life of the process. So no change is missed while no view uses
 * the hook. If the source is silent then, `follow` returns a function that asks it. That is called whenever
 * the first view begins to use the hook.
 */
export function createFollowedValue<Value>(
	initial: Value,
	follow: (set: (value: Value) => void) => void | (() => void),
): () => Value {
	let value = initial;
	let isFollowing = false;
	let ask: void | (() => void);
	const listeners = new Set<() => void>();

	const set = (next: Value) => {
		if (!Object.is(next, value)) {
			value = next;
			listeners.forEach((listener) => listener());
		}
	};
	const read = () => {
		if (!isFollowing) {
			isFollowing = true;
			ask = follow(set);
		}
		return value;
	};
	const subscribe = (listener: () => void) => {
		listeners.add(listener);
		if (listeners.size === 1) ask?.();
		return () => listeners.delete(listener);
	};
	return () => useSyncExternalStore(subscribe, read, read);
}
