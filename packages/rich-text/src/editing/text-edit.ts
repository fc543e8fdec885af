import type { RichTextValue } from '../value';
import { insert } from './insert';
import { sameEnd, sameStart } from './same-ends';
import { slice } from './slice';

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

/**
 * Makes the edit that turned `was` into `now` in another version of the same text. The selection stays with
 * its letters: what was written right before or behind them isn't selected.
 */
export function repeatEdit(
	value: RichTextValue,
	was: RichTextValue,
	now: RichTextValue,
): RichTextValue {
	const { start, end, text } = findEdit(was.text, now.text);
	const follow = (place: number) => followPlace(was.text, value.text, place);
	const [from, to] = [follow(start), follow(end)];
	const edited = insert(value, slice(now, start, start + text.length), from, to);
	const { start: first = 0, end: last = first } = value;
	const growth = edited.text.length - value.text.length;
	return {
		...value,
		...edited,
		start:
			first < last && first >= to ? first + growth : followPlace(value.text, edited.text, first),
		end: followPlace(value.text, edited.text, last),
	};
}
