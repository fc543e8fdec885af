import { sameEnd, sameStart } from '@veltrane/rich-text';

/**
 * The largest number of comparisons that `match` makes. If two lists would need more, it matches only the
 * items at their common beginning and end.
 */
const MOST_COMPARISONS = 2 ** 22;

/**
 * Returns, for each item of the first list, the index of the equal item in the second list, or -1 if it has
 * none. The matched items have the same order in both lists, and as many items as possible are matched.
 */
export function match<Item>(was: readonly Item[], now: readonly Item[]): number[] {
	const start = sameStart(was, now);
	const end = sameEnd(was, now, Math.min(was.length, now.length) - start);
	const [wasEnd, nowEnd] = [was.length - end, now.length - end];
	const matches = was.map((_, index) =>
		index < start ? index : index < wasEnd ? -1 : index - wasEnd + nowEnd,
	);
	const [height, width] = [wasEnd - start, nowEnd - start];
	if (height === 0 || width === 0 || height * width > MOST_COMPARISONS) {
		return matches;
	}
	// `counts[row][column]` is the number of items that can be matched from this row and this column on.
	const counts = Array.from({ length: height + 1 }, () => new Uint32Array(width + 1));
	for (let row = height - 1; row >= 0; row--) {
		for (let column = width - 1; column >= 0; column--) {
			counts[row]![column] =
				was[start + row] === now[start + column]
					? counts[row + 1]![column + 1]! + 1
					: Math.max(counts[row + 1]![column]!, counts[row]![column + 1]!);
		}
	}
	for (let row = 0, column = 0; row < height && column < width;) {
		if (was[start + row] === now[start + column]) {
			matches[start + row++] = start + column++;
		} else if (counts[row + 1]![column]! >= counts[row]![column + 1]!) {
			row++;
		} else {
			column++;
		}
	}
	return matches;
}
