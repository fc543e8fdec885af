/** Returns how many items two lists or strings have in common at their start, but no more than `most`. */
export function sameStart<Item>(
	a: ArrayLike<Item>,
	b: ArrayLike<Item>,
	most: number = Math.min(a.length, b.length),
): number {
	let count = 0;
	while (count < most && a[count] === b[count]) {
		count++;
	}
	return count;
}

/**
 * Returns how many items two lists or strings have in common at their end. To compare only what follows a
 * common start, subtract the length of that start from `most`.
 */
export function sameEnd<Item>(
	a: ArrayLike<Item>,
	b: ArrayLike<Item>,
	most: number = Math.min(a.length, b.length),
): number {
	let count = 0;
	while (count < most && a[a.length - 1 - count] === b[b.length - 1 - count]) {
		count++;
	}
	return count;
}
