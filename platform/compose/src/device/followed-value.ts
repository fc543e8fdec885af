import { useSyncExternalStore } from 'react';

/**
 * A hook that gives a value kept outside the views. `follow` runs once, when the value is first
 * read, and from then on for the life of the process: a change while no view is shown counts too.
 */
export function createFollowedValue<Value>(
	initial: Value,
	follow: (set: (value: Value) => void) => void,
): () => Value {
	let value = initial;
	let isFollowing = false;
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
			follow(set);
		}
		return value;
	};
	const subscribe = (listener: () => void) => {
		listeners.add(listener);
		return () => listeners.delete(listener);
	};
	return () => useSyncExternalStore(subscribe, read, read);
}
