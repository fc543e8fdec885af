const capitalise = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

/**
 * Splits a name into words, each with a capital. A word begins at a capital letter, and ends at any character
 * that is neither a letter nor a digit.
 */
const wordsOf = (name: string): string[] =>
	name
		.match(/[A-Z]+(?![a-z])|[A-Z]?[a-z\d]+|\d+/g)
		?.map((word) => capitalise(word.toLowerCase())) ?? [];

const CAMEL_CASE = /^[a-z\d]+(?:[A-Z][a-z\d]+)*$/;

/**
 * Returns the name in PascalCase. Names in camelCase are handled apart, which is faster: each start of the
 * editor converts the names of some forty entities.
 */
export const pascalCase = (name: string): string =>
	CAMEL_CASE.test(name) ? capitalise(name) : wordsOf(name).join('');

export const capitalCase = (name: string): string => wordsOf(name).join(' ');

export function camelCase(name: string): string {
	const words = pascalCase(name);
	return words.charAt(0).toLowerCase() + words.slice(1);
}

/** Returns the record with the names of its fields in camelCase. The values stay as they are. */
export const camelCaseKeys = <Value>(record: Record<string, Value>): Record<string, Value> =>
	Object.fromEntries(Object.entries(record).map(([name, value]) => [camelCase(name), value]));
