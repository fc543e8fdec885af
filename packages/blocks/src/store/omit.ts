/** A copy of the record without the listed keys. */
export function omit<T extends object>(record: T, keys: readonly string[]): Partial<T> {
	return Object.fromEntries(
		Object.entries(record).filter(([key]) => !keys.includes(key)),
	) as Partial<T>;
}
