/** The function with each result kept for as long as the object that it was made of is there. */
export function withWeakMapCache<Key extends object, Result>(
	make: (key: Key) => Result,
): (key: Key) => Result {
	const results = new WeakMap<Key, Result>();
	return (key) => {
		if (!results.has(key)) {
			results.set(key, make(key));
		}
		return results.get(key)!;
	};
}
