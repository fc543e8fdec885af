import { sameEnd, sameStart } from './same-ends';

/** The one edit that makes the second text of the first. */
export function findEdit(was: string, now: string): { start: number; end: number; text: string } {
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
