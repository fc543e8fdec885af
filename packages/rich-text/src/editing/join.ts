import { normaliseFormats } from '../formats/normalise-formats';
import { plainValue } from '../value';
import type { RichTextValue } from '../value';

/** The number of lists that are joined at once: more arguments could overflow the stack. */
const BATCH = 10_000;

function joinLists<Entry>(lists: readonly (readonly Entry[])[]): readonly Entry[] {
	let joined: Entry[] = [];
	for (let index = 0; index < lists.length; index += BATCH) {
		joined = joined.concat(...lists.slice(index, index + BATCH));
	}
	return joined;
}

/** Joins any number of values into one without a selection. */
export function joinAll(values: readonly RichTextValue[]): RichTextValue {
	return {
		text: values.map(({ text }) => text).join(''),
		formats: normaliseFormats(joinLists(values.map(({ formats }) => formats))),
		replacements: joinLists(values.map(({ replacements }) => replacements)),
	};
}

/** Joins the values into one without a selection. */
export const concat = (...values: RichTextValue[]): RichTextValue => joinAll(values);

/**
 * Joins the values, with the separator between them, into one without a selection. A single value keeps its
 * selection.
 */
export function join(
	values: readonly RichTextValue[],
	separator: RichTextValue | string = '',
): RichTextValue {
	const [first, ...others] = values;
	if (first && !others.length) {
		return { ...first, formats: normaliseFormats(first.formats) };
	}
	const between = typeof separator === 'string' ? plainValue(separator) : separator;
	return joinAll(values.flatMap((value, index) => (index ? [between, value] : [value])));
}
