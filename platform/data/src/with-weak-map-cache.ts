/**
 * Returns a function that keeps each result of `make` for as long as the object exists from which it was
 * made.
 */
export function withWeakMapCache<Key extends object, Result>(
	make: (key: Key) => Result,
): (key: Key) => Result {
	const results = new WeakMap<Key, Result>();
	return (key) => {
		const known = results.get(key);
		if (known !== undefined || results.has(key)) return known as Result;
		const result = make(key);
		results.set(key, result);
		return result;
	};
}
