/** Matches the positions between two words, or the characters that separate them. */
const WORD_BREAK =
	/(?<=[a-z0-9])(?=[A-Z])|(?<=[0-9])(?=[a-z])|(?<=[A-Za-z])(?=[0-9])|(?<=[A-Z])(?=[A-Z][a-z])|[^A-Za-z0-9]+/;

/** Returns the words of a name in lower case, joined by hyphens, as in CSS properties. */
export const kebabCase = (name: string): string =>
	name.split(WORD_BREAK).filter(Boolean).join('-').toLowerCase();
