import { findEdit } from '@veltrane/rich-text';

/**
 * One text of what two people have made of it, each without hearing of the other: neither takes back what the other
 * wrote, and what both did is done once.
 */
export function mergeTexts(was: string, one: string, other: string): string {
	if (one === other) {
		return one;
	}
	const [a, b] = [findEdit(was, one), findEdit(was, other)];
	const [first, last] = a.start <= b.start ? [a, b] : [b, a];
	return (
		was.slice(0, first.start) +
		first.text +
		was.slice(first.end, last.start) +
		last.text +
		was.slice(Math.max(first.end, last.end))
	);
}
