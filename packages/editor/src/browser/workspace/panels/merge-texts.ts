import { findEdit } from '@veltrane/rich-text';

/**
 * Merges two versions of a text that two people have changed without seeing each other's changes. Neither
 * version takes back the changes of the other, and a change that both people have made is made once.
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
