/**
 * Returns the list with one or several elements inserted at `index`, or appended if the index is beyond the
 * end.
 */
export function insertAt<T>(list: readonly T[], elements: T | readonly T[], index: number): T[] {
	return [
		...list.slice(0, index),
		...(Array.isArray(elements) ? (elements as readonly T[]) : [elements as T]),
		...list.slice(index),
	];
}

/**
 * Returns the list without the elements at these indexes. The parts between them are copied as slices, so
 * that long lists stay fast.
 */
export function removeAt<T>(list: readonly T[], places: Iterable<number>): T[] {
	const runs: (readonly T[])[] = [];
	let next = 0;
	for (const place of [...places].sort((a, b) => a - b)) {
		runs.push(list.slice(next, place));
		next = place + 1;
	}
	return [...runs, list.slice(next)].flat() as T[];
}

/** Moves `count` elements from the index `from` to the index `to`, which is counted in the list without them. */
export function moveTo<T>(list: readonly T[], from: number, to: number, count = 1): T[] {
	const rest = list.slice();
	const moved = rest.splice(from, count);
	return insertAt(rest, moved, to);
}

/** Returns a list unchanged, and wraps any other value in a list. */
export const asList = <T>(value: T | readonly T[]): readonly T[] =>
	Array.isArray(value) ? (value as readonly T[]) : [value as T];
