import { joinAll } from './join';
import { slice } from './slice';
import { plainValue } from '../value';
import type { FormatList, RichTextValue } from '../value';

type Replacement = RichTextValue | string;
/**
 * Called like the callback of a string's `replace`: with the match, its groups, its offset and the whole
 * text.
 */
type ReplaceMatch = (match: string, ...details: never[]) => Replacement;

function formatted(source: string, formats: FormatList | undefined): RichTextValue {
	const value = plainValue(source);
	return { ...value, formats: new Array(value.text.length).fill(formats) };
}

/**
 * Returns the value with each match of the pattern replaced and its selection after the last one, or the same
 * value if nothing matches. A replacement string gets the formats of the first character that it replaces.
 */
export function replace(
	value: RichTextValue,
	pattern: string | RegExp,
	replacement: Replacement | ReplaceMatch,
): RichTextValue {
	const { text, formats, start } = value;
	const parts: RichTextValue[] = [];
	let done = 0;
	text.replace(pattern, (match: string, ...details: unknown[]) => {
		// Captured groups are strings, so the first number is the offset.
		const offset = details.find((detail) => typeof detail === 'number') as number;
		const given =
			typeof replacement === 'function' ? replacement(match, ...(details as never[])) : replacement;
		parts.push(
			slice(value, done, offset),
			typeof given === 'string' ? formatted(given, formats[offset]) : given,
		);
		done = offset + match.length;
		return '';
	});
	if (!parts.length) {
		return value;
	}
	const rest = slice(value, done, text.length);
	const result = joinAll([...parts, rest]);
	if (start !== undefined) {
		result.start = result.end = result.text.length - rest.text.length;
	}
	return result;
}
