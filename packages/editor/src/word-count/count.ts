import { getVisibleText } from './visible-text';

export interface CountSettings {
	l10n?: { shortcodes?: readonly string[] };
	/** Matches whatever counts as one word, once the text is tidied. */
	wordsRegExp: RegExp;
	characters_including_spacesRegExp: RegExp;
	characters_excluding_spacesRegExp: RegExp;
}

/** What takes no room in a line. */
const NO_CHARACTERS = '\f\n\r\t\v\u00AD\u2028\u2029';
const NO_CHARACTER = new RegExp(`[${NO_CHARACTERS}]`, 'g');

const defaultSettings: CountSettings = {
	wordsRegExp: /\S+/g,
	characters_including_spacesRegExp: new RegExp(`[^${NO_CHARACTERS}]`, 'g'),
	characters_excluding_spacesRegExp: /\S/g,
};

/** Signs that make no word, alone or together. */
const PUNCTUATION =
	/[!-/:-@[-`{-~\u0080-\u009F\u00A1-\u00BF\u00D7\u00F7\u2010-\u2027\u2030-\u205E\u20A0-\u2BFF]/g;

const toWords = (text: string): string =>
	text.replace(/--|[\u2013\u2014]/g, ' ').replace(PUNCTUATION, '');

/** Some characters take two places in a text. */
const toCharacters = (text: string): string => text.replace(/[\uD800-\uDBFF][\uDC00-\uDFFF]/g, 'a');

/** Without a list of them, which for a long post would hold each of its characters. */
function countMatches(text: string, pattern: RegExp): number {
	const search = new RegExp(pattern, pattern.global ? pattern.flags : `${pattern.flags}g`);
	let matches = 0;
	for (let at = 0; search.test(text); at = search.lastIndex) {
		matches++;
		if (search.lastIndex === at) search.lastIndex++;
	}
	return matches;
}

/** The same as `count` for a text without markup. */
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
	// Nearly every place holds one, and a search for each takes a phone far longer.
	if (pattern === defaultSettings.characters_including_spacesRegExp) {
		return tidy.replace(NO_CHARACTER, '').length;
	}
	return countMatches(`${tidy}\n`, pattern);
}

/** How many words or characters a reader sees in an HTML text. */
export const count = (html: string, type?: string, userSettings?: Partial<CountSettings>): number =>
	countText(getVisibleText(html), type, userSettings);
