/** The function with each result kept for as long as the object that it was made of is there. */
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
