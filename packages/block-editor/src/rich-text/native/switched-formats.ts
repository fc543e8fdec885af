/**
 * The native view puts the formats that it knows on what is typed, once it has heard of them. Where one was switched
 * on or off at the caret and a letter comes otherwise, this side puts that right, and the view gets its text back.
 */
import { type FormatList, insert, toHTMLString } from '@veltrane/rich-text';
import { isNativeFormat } from './content';
import { compare, compareFormats } from './difference';
import { type Exchange, edit, getWorkingValue } from './exchange';

/** What was switched at the caret, and the formats that the next letter has since. */
export interface Switched {
	readonly types: readonly string[];
	readonly formats: FormatList;
}

const has = (formats: FormatList, type: string): boolean =>
	formats.some((format) => format.type === type);

/** What is switched once the formats before have become these. */
export function noteSwitch(
	last: Switched | undefined,
	before: FormatList,
	formats: FormatList,
): Switched {
	const switched = [...before, ...formats].filter(
		({ type }) => has(before, type) !== has(formats, type),
	);
	const earlier = last?.formats === before ? last.types : [];
	return { types: [...earlier, ...switched.map(({ type }) => type)], formats };
}

/** The state after typing, and what this side has yet to put on the letters that follow. */
export function formatTyped(
	before: Exchange,
	after: Exchange,
	switched: Switched,
): [after: Exchange, rest: Switched | undefined] {
	const { types, formats } = switched;
	const [last, value] = [getWorkingValue(before), getWorkingValue(after)];
	// A word that was being composed may lose them again when it is done.
	const { start, inserted } =
		last.text === value.text ? compareFormats(last, value) : compare(last, value, last);
	const lists = Array.from(inserted.formats, (list = []) => list);
	if (lists.every((list) => types.every((type) => has(list, type) === has(formats, type)))) {
		return [after, lists.length > 0 && types.every(isNativeFormat) ? undefined : switched];
	}
	const right = lists.map((list) => [
		...list.filter(({ type }) => !types.includes(type)),
		...formats.filter(({ type }) => types.includes(type)),
	]);
	const next = insert(value, { ...inserted, formats: right }, start, start + right.length);
	const caret = { start: next.start!, end: next.end! };
	return [edit(after, toHTMLString({ value: next }), caret, formats), switched];
}
