/** How much two lists or texts have in common at their beginning, and no more than `most`. */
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

/** How much they have in common at their end. For what lies between, `most` leaves out the beginning. */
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
