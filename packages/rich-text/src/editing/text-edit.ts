import { sameEnd, sameStart } from './same-ends';

/** Returns the one edit that turns the text `was` into `now`. */
export function findEdit(was: string, now: string): { start: number; end: number; text: string } {
	const start = sameStart(was, now);
	const behind = sameEnd(was, now, Math.min(was.length, now.length) - start);
	return { start, end: was.length - behind, text: now.slice(start, now.length - behind) };
}

/**
 * Returns the position in `now` that corresponds to `place` in `was`: the position moves with the letters
 * around it. If text was inserted right at the position, the position stays before it.
 */
export function followPlace(was: string, now: string, place: number): number {
	const { start, end, text } = findEdit(was, now);
	if (place <= start) {
		return place;
	}
	return place >= end ? place + now.length - was.length : Math.min(place, start + text.length);
}
