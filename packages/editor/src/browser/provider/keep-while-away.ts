/** Calls `act` with the tab's storage, unless this is forbidden or full. */
function withStorage<Result>(act: (storage: Storage) => Result): Result | undefined {
	try {
		return act(sessionStorage);
	} catch {
		return undefined;
	}
}

/**
 * Keeps what `read` returns for as long as the page is hidden, and from the call of `stop` on. A browser may
 * discard a hidden page to save memory, and loads it again when the user comes back. `left` is what was kept
 * until now.
 */
export function keepWhileAway<Value>(
	name: string,
	read: () => Value,
): { left?: Value; stop: () => void } {
	const left = withStorage((storage) => storage.getItem(name));
	const forget = () => withStorage((storage) => storage.removeItem(name));
	const keep = () => withStorage((storage) => storage.setItem(name, JSON.stringify(read())));
	const follow = () => {
		if (document.visibilityState === 'hidden') keep();
		else forget();
	};
	forget();
	globalThis.document?.addEventListener('visibilitychange', follow);
	return {
		left: left ? (JSON.parse(left) as Value) : undefined,
		stop() {
			keep();
			globalThis.document?.removeEventListener('visibilitychange', follow);
		},
	};
}
