/**
 * A function that makes its value at the first call, and gives the same from then on. Making the value may
 * lead back to the call: the answer is nothing then, which `onceAskedEarly` can set right with the value.
 * What fails is tried again the next time.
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
			// What it was made of may be large.
			make = () => value;
			if (wasAskedEarly) onceAskedEarly?.(value);
		}
		return value;
	};
}
