/** The words of a name: they begin at capitals and end at whatever is neither letter nor digit. */
const wordsOf = (name: string): string[] =>
	name
		.match(/[A-Z]+(?![a-z])|[A-Z]?[a-z\d]+|\d+/g)
		?.map((word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase()) ?? [];

export const pascalCase = (name: string): string => wordsOf(name).join('');

export const capitalCase = (name: string): string => wordsOf(name).join(' ');

export function camelCase(name: string): string {
	const words = pascalCase(name);
	return words.charAt(0).toLowerCase() + words.slice(1);
}

/** The record with its fields named as scripts name things; the values stay as they are. */
export const camelCaseKeys = <Value>(record: Record<string, Value>): Record<string, Value> =>
	Object.fromEntries(Object.entries(record).map(([name, value]) => [camelCase(name), value]));
