import { normaliseFormats } from '../formats/normalise-formats';
import { plainValue } from '../value';
import type { RichTextValue } from '../value';

/** More arguments than this at once could overflow the stack. */
const BATCH = 10_000;

function joinLists<Entry>(lists: readonly (readonly Entry[])[]): readonly Entry[] {
	let joined: Entry[] = [];
	for (let index = 0; index < lists.length; index += BATCH) {
		joined = joined.concat(...lists.slice(index, index + BATCH));
	}
	return joined;
}

/** One value of all these, however many, without selection. */
export function joinAll(values: readonly RichTextValue[]): RichTextValue {
	return {
		text: values.map(({ text }) => text).join(''),
		formats: normaliseFormats(joinLists(values.map(({ formats }) => formats))),
		replacements: joinLists(values.map(({ replacements }) => replacements)),
	};
}

/** One value of all these, without selection. */
export const concat = (...values: RichTextValue[]): RichTextValue => joinAll(values);

/** One value of all these with the separator between each two; a single one keeps its selection. */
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
