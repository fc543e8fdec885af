import type { RichTextValue } from '../value';

/**
 * Returns the part of the value in the range, without a selection. Without a range, returns a copy of the
 * whole value.
 */
export function slice(value: RichTextValue, start = value.start, end = value.end): RichTextValue {
	if (start === undefined || end === undefined) {
		return { ...value };
	}
	return {
		text: value.text.slice(start, end),
		formats: value.formats.slice(start, end),
		replacements: value.replacements.slice(start, end),
	};
}

/**
 * Splits the value at each separator. A piece that the selection reaches into keeps its part of the
 * selection.
 */
export function split(value: RichTextValue, separator: string): RichTextValue[];
/**
 * Returns the parts before and after the range, the second with a caret at its start. Without a range,
 * returns undefined.
 */
export function split(
	value: RichTextValue,
	start?: number,
	end?: number,
): [RichTextValue, RichTextValue] | undefined;
export function split(
	value: RichTextValue,
	separator: string | number | undefined = value.start,
	end = value.end,
): RichTextValue[] | undefined {
	if (typeof separator === 'string') {
		return splitAtSeparator(value, separator);
	}
	if (separator === undefined || end === undefined) {
		return undefined;
	}
	return [
		slice(value, 0, separator),
		{ ...slice(value, end, value.text.length), start: 0, end: 0 },
	];
}

function splitAtSeparator(value: RichTextValue, separator: string): RichTextValue[] {
	let next = 0;
	return value.text.split(separator).map((text) => {
		const begin = next;
		// If an end of the selection is on the separator, it belongs to the piece before the separator.
		next = begin + text.length + separator.length;
		const piece = slice(value, begin, begin + text.length);
		const { start, end } = value;
		if (start === undefined || end === undefined) {
			return piece;
		}
		const holds = (position: number) => position >= begin && position < next;
		if (holds(start)) {
			piece.start = Math.min(start - begin, text.length);
		} else if (start < begin && end > begin) {
			piece.start = 0;
		}
		if (holds(end)) {
			piece.end = Math.min(end - begin, text.length);
		} else if (start < next && end > next) {
			piece.end = text.length;
		}
		return piece;
	});
}
