/**
 * Applies formats that were switched on or off at the caret to the next typed letters. For the formats that
 * the native view knows, the view does this itself as soon as it has been told. If a letter arrives without
 * the right formats, the functions here correct it, and the corrected text is sent to the view.
 */
import { type FormatList, insert, toHTMLString } from '@veltrane/rich-text';
import { isNativeFormat } from './content';
import { compare, compareFormats } from './difference';
import { type Exchange, edit, getWorkingValue } from './exchange';

/**
 * The types of the formats that were switched on or off at the caret, and all formats that the next letter
 * has to get since then.
 */
export interface Switched {
	readonly types: readonly string[];
	readonly formats: FormatList;
}

const has = (formats: FormatList, type: string): boolean =>
	formats.some((format) => format.type === type);

/**
 * Returns the switched formats after a change of the formats at the caret from `before` to `formats`. Earlier
 * switches at the same caret are included.
 */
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

/**
 * Corrects the formats of the letters that were typed between the states `before` and `after`. Also returns
 * what still has to be corrected in the following letters; undefined if the view does the rest itself.
 */
export function formatTyped(
	before: Exchange,
	after: Exchange,
	switched: Switched,
): [after: Exchange, rest: Switched | undefined] {
	const { types, formats } = switched;
	const [last, value] = [getWorkingValue(before), getWorkingValue(after)];
	// When the keyboard finishes composing a word, the word may lose its formats again while its text stays
	// the same.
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
