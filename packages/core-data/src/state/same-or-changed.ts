type Values<Value> = Readonly<Record<string, Value>>;

/** The record with each value changed; the same record when none is another one. */
export function mapValues<Value>(
	record: Values<Value>,
	change: (value: Value) => Value,
): Values<Value> {
	const changed = Object.entries(record)
		.map(([key, value]) => [key, change(value)] as const)
		.filter(([key, value]) => value !== record[key]);
	return changed.length > 0 ? { ...record, ...Object.fromEntries(changed) } : record;
}

/** The list with each item changed; the same list when none is another one. */
export function mapItems<Item>(list: Item[], change: (item: Item) => Item): Item[] {
	const changed = list.map(change);
	return changed.some((item, index) => item !== list[index]) ? changed : list;
}

/** The record without these keys; the same record when it has none of them. */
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
