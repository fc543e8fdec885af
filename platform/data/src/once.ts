/**
 * Returns a function that calls `make` the first time and returns the same value from then on. `make` may
 * itself lead to a call of the returned function. That call returns undefined, and `onceAskedEarly` then gets
 * the value as soon as it is made. If `make` fails, the next call tries again.
 */
export function once<T>(make: () => T, onceAskedEarly?: (value: T) => void): () => T {
	let isMade = false;
	let isMaking = false;
	let wasAskedEarly = false;
	let value: T;
	return () => {
		if (isMaking) {
			wasAskedEarly = true;
		} else if (!isMade) {
			isMaking = true;
			try {
				value = make();
				isMade = true;
			} finally {
				isMaking = false;
			}
			// Releases the old `make`, which may refer to large objects.
			make = () => value;
			if (wasAskedEarly) onceAskedEarly?.(value);
		}
		return value;
	};
}
