import { isFormatEqual } from './normalise-formats';
import { OBJECT_REPLACEMENT_CHARACTER } from '../value';
import type { FormatList, RichTextFormat, RichTextValue } from '../value';

const NONE: FormatList = [];

/**
 * Returns the formats at the caret, or those that all selected characters have. If there are none, returns
 * `fallback` itself.
 */
export function getActiveFormats(value: RichTextValue, fallback: FormatList = NONE): FormatList {
	const { formats, start, end, activeFormats } = value;
	if (start === undefined) {
		return fallback;
	}
	if (start === end) {
		if (activeFormats) {
			return activeFormats;
		}
		const before = formats[start - 1] ?? fallback;
		const after = formats[start] ?? fallback;
		return before.length < after.length ? before : after;
	}
	let active = formats[start] ?? NONE;
	let seen: FormatList | undefined = active;
	for (let index = (end ?? start + 1) - 1; index > start && active.length; index--) {
		const list = formats[index];
		if (list !== seen || !list) {
			active = list
				? active.filter((format) => list.some((other) => isFormatEqual(format, other)))
				: NONE;
			seen = list;
		}
	}
	return active.length ? active : fallback;
}

/** Returns the active format of this type, if there is one. */
export function getActiveFormat(value: RichTextValue, type: string): RichTextFormat | undefined {
	return getActiveFormats(value).find((format) => format.type === type);
}

/** Returns the inline object that is selected, if nothing else is. */
export function getActiveObject({
	text,
	replacements,
	start,
	end,
}: RichTextValue): RichTextFormat | undefined {
	return start !== undefined && end === start + 1 && text[start] === OBJECT_REPLACEMENT_CHARACTER
		? replacements[start]
		: undefined;
}
