/** Uses the tab's storage, unless this is forbidden or full. */
function withStorage<Result>(use: (storage: Storage) => Result): Result | undefined {
	try {
		return use(sessionStorage);
	} catch {
		return undefined;
	}
}

/**
 * Keeps what `read` returns for as long as the page is hidden, until `stop` is called. A browser may discard a
 * hidden page to save memory, and loads it again when the user comes back. `left` is what the page kept then.
 */
export function keepWhileHidden<Value>(
	name: string,
	read: () => Value,
): { left?: Value; stop: () => void } {
	const kept = withStorage((storage) => storage.getItem(name));
	const forget = () => withStorage((storage) => storage.removeItem(name));
	const keep = () => withStorage((storage) => storage.setItem(name, JSON.stringify(read())));
	const follow = () => void (document.visibilityState === 'hidden' ? keep() : forget());
	forget();
	globalThis.document?.addEventListener('visibilitychange', follow);
	return {
		left: kept ? (JSON.parse(kept) as Value) : undefined,
		stop: () => globalThis.document?.removeEventListener('visibilitychange', follow),
	};
}
