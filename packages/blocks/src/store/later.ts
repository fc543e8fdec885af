/** A value that is made when somebody first asks for it, and kept from then on. */
export type Later<T> = () => T;

export function later<T>(make: () => T): Later<T> {
	let pending: (() => T) | undefined = make;
	let value: T;
	return () => {
		if (pending) {
			const first = pending;
			// Let go first: what it was made of may be large, and whoever makes it may ask for it.
			pending = undefined;
			value = first();
		}
		return value;
	};
}
