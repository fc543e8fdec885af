import { getVisibleText } from './visible-text';

export interface CountSettings {
	l10n?: { shortcodes?: readonly string[] };
	/** Matches a single word. It is applied after punctuation has been removed. */
	wordsRegExp: RegExp;
	characters_including_spacesRegExp: RegExp;
	characters_excluding_spacesRegExp: RegExp;
}

/** Characters that don't count, as they take no space in a line. */
const NO_CHARACTERS = '\f\n\r\t\v\u00AD\u2028\u2029';
const NO_CHARACTER = new RegExp(`[${NO_CHARACTERS}]`, 'g');

const defaultSettings: CountSettings = {
	wordsRegExp: /\S+/g,
	characters_including_spacesRegExp: new RegExp(`[^${NO_CHARACTERS}]`, 'g'),
	characters_excluding_spacesRegExp: /\S/g,
};

/** Matches characters that don't form words, neither alone nor together. */
const PUNCTUATION =
	/[!-/:-@[-`{-~\u0080-\u009F\u00A1-\u00BF\u00D7\u00F7\u2010-\u2027\u2030-\u205E\u20A0-\u2BFF]/g;

const toWords = (text: string): string =>
	text.replace(/--|[\u2013\u2014]/g, ' ').replace(PUNCTUATION, '');

/** Replaces surrogate pairs by a single letter, so that each of them counts as one character. */
const toCharacters = (text: string): string => text.replace(/[\uD800-\uDBFF][\uDC00-\uDFFF]/g, 'a');

/**
 * Counts the matches one by one. A list of all matches would have an entry for every character of a long
 * post.
 */
function countMatches(text: string, pattern: RegExp): number {
	const search = new RegExp(pattern, pattern.global ? pattern.flags : `${pattern.flags}g`);
	let matches = 0;
	for (let at = 0; search.test(text); at = search.lastIndex) {
		matches++;
		if (search.lastIndex === at) search.lastIndex++;
	}
	return matches;
}

/** Counts like `count`, but for a text without markup. */
export function countText(
	text: string,
	type?: string,
	userSettings?: Partial<CountSettings>,
): number {
	const settings = { ...defaultSettings, ...userSettings };
	const names = settings.l10n?.shortcodes ?? [];
	const shortcodesRegExp =
		names.length > 0 && new RegExp(`\\[/?(?:${names.join('|')})[^[\\]]*\\]`, 'g');
	const own = shortcodesRegExp ? text.replace(shortcodesRegExp, '\n') : text;
	const isOfCharacters =
		type === 'characters_including_spaces' || type === 'characters_excluding_spaces';
	const tidy = isOfCharacters ? toCharacters(own) : toWords(own);
	const pattern = settings[`${isOfCharacters ? type : 'words'}RegExp`];
	// Nearly every character matches this pattern, and to search for each match would take a phone much
	// longer. So the few others are removed, and the rest is counted at once.
	if (pattern === defaultSettings.characters_including_spacesRegExp) {
		return tidy.replace(NO_CHARACTER, '').length;
	}
	return countMatches(`${tidy}\n`, pattern);
}

/** Returns the number of words or characters that a reader sees in some HTML. */
export const count = (html: string, type?: string, userSettings?: Partial<CountSettings>): number =>
	countText(getVisibleText(html), type, userSettings);
