type Values<Value> = Readonly<Record<string, Value>>;

/** Returns the record with `change` applied to each value. If no value changes, returns the same object. */
export function mapValues<Value>(
	record: Values<Value>,
	change: (value: Value) => Value,
): Values<Value> {
	const changed = Object.entries(record)
		.map(([key, value]) => [key, change(value)] as const)
		.filter(([key, value]) => value !== record[key]);
	return changed.length > 0 ? { ...record, ...Object.fromEntries(changed) } : record;
}

/** Returns the list with `change` applied to each item. If no item changes, returns the same list. */
export function mapItems<Item>(list: Item[], change: (item: Item) => Item): Item[] {
	const changed = list.map(change);
	return changed.some((item, index) => item !== list[index]) ? changed : list;
}

/** Returns the record without these keys. If it has none of them, returns the same object. */
export function omitKeys<Value>(record: Values<Value>, keys: Iterable<string>): Values<Value> {
	let rest: Record<string, Value> | undefined;
	for (const key of keys) {
		if (Object.hasOwn(record, key)) {
			rest ??= { ...record };
			delete rest[key];
		}
	}
	return rest ?? record;
}
