/**
 * The native view puts the formats that it knows on what is typed. Where another was switched on or off at the
 * caret, this side does it, and the view gets its text back.
 */
import { type FormatList, type RichTextValue, insert, toHTMLString } from '@veltrane/rich-text';
import { addActiveFormats } from '../paste';
import { isNativeFormat } from './content';
import { compare, compareFormats } from './difference';
import { type Exchange, edit, getWorkingValue } from './exchange';

const NONE: FormatList = [];

const nameUnknown = (formats: FormatList): string =>
	formats.flatMap(({ type }) => (isNativeFormat(type) ? [] : [type])).join();

/** Whether two lists differ at most in formats that the view knows. */
export const hasSameUnknown = (one: FormatList, other: FormatList): boolean =>
	one === other || nameUnknown(one) === nameUnknown(other);

function removeUnknown(value: RichTextValue): RichTextValue {
	const formats = Array.from(value.formats, (list) => {
		const known = list?.filter(({ type }) => isNativeFormat(type));
		return known?.length ? known : undefined;
	});
	return { ...value, formats };
}

/** The state after typing, with the formats that the state before has for the next letter. */
export function formatTyped(before: Exchange, after: Exchange): Exchange {
	const [last, value] = [getWorkingValue(before), getWorkingValue(after)];
	const { formats } = before;
	// A word that was being composed may lose them again when it is done.
	const { start, inserted } =
		last.text === value.text ? compareFormats(last, value) : compare(last, value, last.end);
	if (Array.from(inserted.formats).every((list = NONE) => hasSameUnknown(list, formats))) {
		return after;
	}
	const formatted = addActiveFormats(removeUnknown(inserted), formats);
	const next = insert(value, formatted, start, start + inserted.text.length);
	return edit(
		after,
		toHTMLString({ value: next }),
		{ start: next.start!, end: next.end! },
		formats,
	);
}
