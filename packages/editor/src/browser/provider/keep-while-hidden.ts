/** Calls `act` with the tab's storage, unless this is forbidden or full. */
function withStorage<Result>(act: (storage: Storage) => Result): Result | undefined {
	try {
		return act(sessionStorage);
	} catch {
		return undefined;
	}
}

/**
 * Keeps what `read` returns for as long as the page is hidden, until `stop` is called. A browser may discard a
 * hidden page to save memory, and loads it again when the user comes back. `left` is what such a page has kept.
 */
export function keepWhileHidden<Value>(
	name: string,
	read: () => Value,
): { left?: Value; stop: () => void } {
	const kept = withStorage((storage) => storage.getItem(name));
	function follow(): void {
		withStorage((storage) => {
			if (globalThis.document?.visibilityState === 'hidden') {
				storage.setItem(name, JSON.stringify(read()));
			} else {
				storage.removeItem(name);
			}
		});
	}
	follow();
	globalThis.document?.addEventListener('visibilitychange', follow);
	return {
		left: kept ? (JSON.parse(kept) as Value) : undefined,
		stop: () => globalThis.document?.removeEventListener('visibilitychange', follow),
	};
}
