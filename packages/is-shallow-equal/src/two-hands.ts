import { sameEnd, sameStart } from './same-ends';

/** The one edit that makes the second text of the first. */
function findEdit(was: string, now: string) {
	const start = sameStart(was, now);
	const behind = sameEnd(was, now, Math.min(was.length, now.length) - start);
	return { start, end: was.length - behind, text: now.slice(start, now.length - behind) };
}

/**
 * Where a place in a text is once somebody else has changed that: it goes along with the letters around it.
 * What is written right there stands behind it.
 */
export function followPlace(was: string, now: string, place: number): number {
	const { start, end, text } = findEdit(was, now);
	if (place <= start) {
		return place;
	}
	return place >= end ? place + now.length - was.length : Math.min(place, start + text.length);
}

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
