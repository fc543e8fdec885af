import {
	type FormatList,
	type RichTextValue,
	isFormatEqual,
	sameEnd,
	sameStart,
	slice,
} from '@veltrane/rich-text';

/** What an edit did to a text: what stands there now in place of a range. */
export interface Difference {
	readonly start: number;
	readonly end: number;
	readonly inserted: RichTextValue;
}

/**
 * The edit that made one text of the other. Among equal letters it could have hit several: then the one at
 * the caret, which without a word of it is the first. Selected words went as a whole, though what came in their
 * place may begin like them.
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

/** The same for two texts that differ in their formats only. */
export function compareFormats(from: RichTextValue, to: RichTextValue): Difference {
	const isSame = (at: number) => isSameList(from.formats[at], to.formats[at]);
	let start = 0;
	let end = from.text.length;
	while (start < end && isSame(start)) start++;
	while (end > start && isSame(end - 1)) end--;
	return { start, end, inserted: slice(to, start, end) };
}
