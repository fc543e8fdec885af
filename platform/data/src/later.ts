/** Gives a value that is made when somebody first asks for it, and kept from then on. */
export type Later<T> = () => T;

/**
 * Making the value may lead back to asking for it: the answer is nothing then, which `onceAskedEarly`
 * can set right with the value. What fails is tried again the next time.
 */
export function later<T>(make: () => T, onceAskedEarly?: (value: T) => void): Later<T> {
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
