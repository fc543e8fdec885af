import { useInsertionEffect, useRef } from 'react';

function createEvent<Args extends unknown[], Result>(callback: (...args: Args) => Result) {
	const event = { callback, run: (...args: Args): Result => event.callback(...args) };
	return event;
}

/**
 * Returns a function that stays the same for the life of the view and always runs the latest `callback`. It
 * is for handlers and effects, and must not be called during rendering.
 */
export function useEvent<Args extends unknown[], Result>(
	callback: (...args: Args) => Result,
): (...args: Args) => Result {
	// Views use many events, so each takes as few hooks as possible.
	const latest = useRef<ReturnType<typeof createEvent<Args, Result>>>(null);
	const event = (latest.current ??= createEvent(callback));
	// The callback is stored in an insertion effect, because layout effects and refs run later and may
	// already call the function.
	useInsertionEffect(() => {
		event.callback = callback;
	});
	return event.run;
}
