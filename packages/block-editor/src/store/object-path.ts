type Keyed = Readonly<Record<string, unknown>>;

/**
 * Returns the value at a path, which is a list of keys or a text joined by dots. Returns the default if there
 * is none.
 */
export function getValueFromObjectPath(
	object: unknown,
	path: string | readonly string[],
	defaultValue?: unknown,
): unknown {
	let value = object;
	for (const key of typeof path === 'string' ? path.split('.') : path) {
		if (value === undefined || value === null) {
			break;
		}
		value = (value as Keyed)[key];
	}
	return value ?? defaultValue;
}

/**
 * Returns a copy of the object with the value at the path. Members that aren't on the path are shared with
 * the original.
 */
export function setImmutably<T extends object>(
	object: T | undefined | null,
	path: string | number | readonly (string | number)[],
	value: unknown,
): T {
	const keys = Array.isArray(path) ? (path as readonly (string | number)[]) : [path as string];
	const [key, ...rest] = keys;
	const copy = (Array.isArray(object) ? [...object] : { ...object }) as Record<
		string | number,
		unknown
	>;
	if (key !== undefined) {
		copy[key] =
			rest.length > 0
				? setImmutably(copy[key] as object | undefined, rest as readonly string[], value)
				: value;
	}
	return copy as T;
}

/** Removes the items whose `property` has the same value as that of an earlier item. */
export function uniqByProperty<T extends object>(list: readonly T[], property: keyof T): T[] {
	const seen = new Set<unknown>();
	return list.filter((item) => {
		const value = item[property];
		return seen.has(value) ? false : seen.add(value);
	});
}
