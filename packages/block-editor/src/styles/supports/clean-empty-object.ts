/**
 * Removes members without a value from a record, at any depth. Returns undefined when nothing is left. Lists
 * are kept as they are.
 */
export function cleanEmptyObject<Value>(value: Value): Value | undefined {
	if (typeof value !== 'object' || value === null || Array.isArray(value)) return value;
	const entries = Object.entries(value)
		.map(([key, member]) => [key, cleanEmptyObject(member)] as const)
		.filter(([, member]) => member !== undefined);
	return entries.length > 0 ? (Object.fromEntries(entries) as Value) : undefined;
}
