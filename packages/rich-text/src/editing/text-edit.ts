import { shareFormats } from '../formats/normalise-formats';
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
 * Returns where a selection of `was` is in `now`: it stays with its letters, and doesn't contain what was
 * written right before or behind them. A caret stays before what was written there.
 */
export function followRange(
	was: string,
	now: string,
	{ start, end }: { readonly start: number; readonly end: number },
): { start: number; end: number } {
	const isBehind = start < end && start >= findEdit(was, now).end;
	return {
		start: isBehind ? start + now.length - was.length : followPlace(was, now, start),
		end: followPlace(was, now, end),
	};
}

/**
 * Returns the formats of `now`, as the objects of `was` wherever both are equal, so that they can be compared
 * by identity. `growth` is the distance between the same letters in both texts.
 */
const shareWith = (was: RichTextValue, now: RichTextValue, growth: number) =>
	Array.from(now.formats, (list, place) => {
		const former = was.formats[place - growth];
		return list && former ? shareFormats(list, former) : list;
	});

/**
 * Makes the edit that turned `was` into `now` in another version of the same text. The edit may have changed
 * letters, their formats or both. The selection stays with its letters.
 */
export function repeatEdit(
	value: RichTextValue,
	was: RichTextValue,
	now: RichTextValue,
): RichTextValue {
	const [before, after] = [was.text.length, now.text.length];
	const start = sameStart(was.formats, shareWith(was, now, 0), sameStart(was.text, now.text));
	if (start === before && start === after) return value;
	const behind = sameEnd(
		was.formats,
		shareWith(was, now, after - before),
		sameEnd(was.text, now.text, Math.min(before, after) - start),
	);
	const follow = (place: number) => followPlace(was.text, value.text, place);
	const [from, to] = [follow(start), follow(before - behind)];
	const edited = insert(value, slice(now, start, after - behind), from, to);
	const { start: first = 0, end: last = first } = value;
	return {
		...value,
		...edited,
		...followRange(value.text, edited.text, { start: first, end: last }),
	};
}
