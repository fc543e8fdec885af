/** The list with `elements` (one or several) put in at `index`; beyond the end they are appended. */
export function insertAt<T>(list: readonly T[], elements: T | readonly T[], index: number): T[] {
	return [
		...list.slice(0, index),
		...(Array.isArray(elements) ? (elements as readonly T[]) : [elements as T]),
		...list.slice(index),
	];
}

/** The list without the elements at these places. What lies between them is copied at once, however long it is. */
export function removeAt<T>(list: readonly T[], places: Iterable<number>): T[] {
	const runs: (readonly T[])[] = [];
	let next = 0;
	for (const place of [...places].sort((a, b) => a - b)) {
		runs.push(list.slice(next, place));
		next = place + 1;
	}
	return [...runs, list.slice(next)].flat() as T[];
}

/** The list with `count` elements taken out at `from` and put back at `to`, counted in what remained. */
export function moveTo<T>(list: readonly T[], from: number, to: number, count = 1): T[] {
	const rest = list.slice();
	const moved = rest.splice(from, count);
	return insertAt(rest, moved, to);
}

/** One value as a list of one; a list as it is. */
export const asList = <T>(value: T | readonly T[]): readonly T[] =>
	Array.isArray(value) ? (value as readonly T[]) : [value as T];
