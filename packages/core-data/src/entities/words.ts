const capitalise = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

/** The words of a name: they begin at capitals and end at whatever is neither letter nor digit. */
const wordsOf = (name: string): string[] =>
	name
		.match(/[A-Z]+(?![a-z])|[A-Z]?[a-z\d]+|\d+/g)
		?.map((word) => capitalise(word.toLowerCase())) ?? [];

const CAMEL_CASE = /^[a-z\d]+(?:[A-Z][a-z\d]+)*$/;

/** Each start names the store's functions after some forty entities, nearly all of which lack a capital alone. */
export const pascalCase = (name: string): string =>
	CAMEL_CASE.test(name) ? capitalise(name) : wordsOf(name).join('');

export const capitalCase = (name: string): string => wordsOf(name).join(' ');

export function camelCase(name: string): string {
	const words = pascalCase(name);
	return words.charAt(0).toLowerCase() + words.slice(1);
}

/** The record with its fields named as scripts name things; the values stay as they are. */
export const camelCaseKeys = <Value>(record: Record<string, Value>): Record<string, Value> =>
	Object.fromEntries(Object.entries(record).map(([name, value]) => [camelCase(name), value]));
