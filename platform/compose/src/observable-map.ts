/** A map with listeners for single keys. */
export interface ObservableMap<Key, Value> {
	get(key: Key): Value | undefined;
	set(key: Key, value: Value): void;
	delete(key: Key): void;
	/** Adds a listener for the key. Returns the function that removes it. */
	subscribe(key: Key, listener: () => void): () => void;
}

export function observableMap<Key, Value>(): ObservableMap<Key, Value> {
	const values = new Map<Key, Value>();
	const listeners = new Map<Key, Set<() => void>>();
	const tell = (key: Key) => listeners.get(key)?.forEach((listener) => listener());
	return {
		get: (key) => values.get(key),
		set(key, value) {
			values.set(key, value);
			tell(key);
		},
		delete(key) {
			if (values.delete(key)) tell(key);
		},
		subscribe(key, listener) {
			const ofKey = listeners.get(key) ?? new Set();
			listeners.set(key, ofKey.add(listener));
			return () => {
				if (ofKey.delete(listener) && ofKey.size === 0) listeners.delete(key);
			};
		},
	};
}
