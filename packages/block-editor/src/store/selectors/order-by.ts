/** Returns a sorted copy of the list. Items with equal keys keep their order. */
export function orderBy<T>(
	items: readonly T[],
	key: keyof T | ((item: T) => unknown),
	order: 'asc' | 'desc' = 'asc',
): T[] {
	const keyOf = (item: T) => (typeof key === 'function' ? key(item) : item[key]) as string | number;
	const direction = order === 'asc' ? 1 : -1;
	return items.slice().sort((a, b) => {
		const [keyA, keyB] = [keyOf(a), keyOf(b)];
		return keyA > keyB ? direction : keyA < keyB ? -direction : 0;
	});
}
