import type { Part } from './caret';

/** The lines from `first` up to, but not including, `end`. */
export interface Range {
	first: number;
	end: number;
}

/** Returns the top of each line, followed by the bottom of the last line. */
export function getTops(count: number, getHeight: (line: number) => number): number[] {
	const tops = [0];
	for (let line = 0; line < count; line++) {
		tops.push(tops[line]! + getHeight(line));
	}
	return tops;
}

/** Returns the lines that are at least partly within a part of their stack. */
export function getRange(tops: readonly number[], { top, height }: Part): Range {
	const count = tops.length - 1;
	let first = 0;
	while (first < count && tops[first + 1]! < top) first++;
	let end = first;
	while (end < count && tops[end]! < top + height) end++;
	return { first, end };
}

export const withNeighbours = ({ first, end }: Range, more: number, count: number): Range => ({
	first: Math.max(0, first - more),
	end: Math.min(count, end + more),
});

export const contains = (outer: Range, inner: Range): boolean =>
	inner.first === inner.end || (outer.first <= inner.first && inner.end <= outer.end);

export const widen = ({ top, height }: Part, by: number): Part => ({
	top: top - by,
	height: height + 2 * by,
});

/**
 * Returns the lines to render, each with the height of the lines that are left out before it, and the height
 * of those left out at the end.
 */
export function arrange(tops: readonly number[], { first, end }: Range, kept: readonly number[]) {
	const drawn = new Set(kept);
	for (let line = first; line < end; line++) drawn.add(line);
	let next = 0;
	const lines = [...drawn]
		.sort((a, b) => a - b)
		.map((line) => {
			const gap = tops[line]! - tops[next]!;
			next = line + 1;
			return { line, gap };
		});
	return { lines, rest: tops.at(-1)! - tops[next]! };
}
