import {
	type FormatList,
	type RichTextValue,
	isFormatEqual,
	sameEnd,
	sameStart,
	slice,
} from '@veltrane/rich-text';

/** An edit of a text: `inserted` has replaced the characters from `start` to `end`. */
export interface Difference {
	readonly start: number;
	readonly end: number;
	readonly inserted: RichTextValue;
}

/**
 * Returns the edit that turned `from` into `to`. Among equal letters, several edits are possible: then the
 * edit is assumed at the caret or, if no caret is given, at the first of these letters. Selected words count
 * as replaced as a whole, even if the new text begins with the same letters.
 */
export function compare(
	from: RichTextValue,
	to: RichTextValue,
	{ start: selected = 0, end: caret = selected }: Pick<RichTextValue, 'start' | 'end'> = {},
): Difference {
	const [old, now] = [from.text, to.text];
	const shorter = Math.min(old.length, now.length);
	const behind = sameEnd(old, now, Math.min(shorter, old.length - caret));
	const end = old.length - behind;
	const same = sameStart(old, now, shorter - behind);
	const start = end === caret ? Math.min(same, selected) : same;
	return { start, end, inserted: slice(to, start, now.length - behind) };
}

const NONE: FormatList = [];

const isSameList = (one: FormatList = NONE, other: FormatList = NONE): boolean =>
	one === other ||
	(one.length === other.length && one.every((format, at) => isFormatEqual(format, other[at]!)));

/** Returns the edit that turned `from` into `to` if the two texts differ only in their formats. */
export function compareFormats(from: RichTextValue, to: RichTextValue): Difference {
	const isSame = (at: number) => isSameList(from.formats[at], to.formats[at]);
	let start = 0;
	let end = from.text.length;
	while (start < end && isSame(start)) start++;
	while (end > start && isSame(end - 1)) end--;
	return { start, end, inserted: slice(to, start, end) };
}
