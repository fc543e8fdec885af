/** Returns a copy of the record without the listed keys. */
export function omit<T extends object>(record: T, keys: readonly string[]): Partial<T> {
	const rest: Partial<T> = {};
	for (const key of Object.keys(record) as (keyof T & string)[]) {
		if (!keys.includes(key)) rest[key] = record[key];
	}
	return rest;
}
