export type CountType = 'words' | 'characters_including_spaces' | 'characters_excluding_spaces';

export interface CountSettings {
	l10n?: { shortcodes?: readonly string[] };
	/** Matches whatever counts as one word, once the text is tidied. */
	wordsRegExp: RegExp;
	characters_including_spacesRegExp: RegExp;
	characters_excluding_spacesRegExp: RegExp;
}

const defaultSettings: CountSettings = {
	wordsRegExp: /\S+/g,
	characters_including_spacesRegExp: /[^\f\n\r\t\v\u00AD\u2028\u2029]/g,
	characters_excluding_spacesRegExp: /\S/g,
};

type Step = (text: string, shortcodes?: RegExp) => string;

const replace =
	(pattern: RegExp, replacement: string): Step =>
	(text) =>
		text.replace(pattern, replacement);

// Tags that stand inside words keep them whole; all others part them.
const INLINE_TAG =
	/<\/?(?:a|abbr|b|bdi|bdo|cite|code|data|del|dfn|em|i|ins|kbd|mark|q|s|samp|small|span|strong|sub|sup|time|u|var)(?:\s[^>]*)?>/gi;

const shared: readonly Step[] = [
	// Before the tags: block delimiters hold attributes, and these may hold anything.
	replace(/<!--[\s\S]*?-->/g, ''),
	(text) => text.replace(INLINE_TAG, '').replace(/<\/?[a-z][^>]*>/gi, '\n'),
	(text, shortcodes) => (shortcodes ? text.replace(shortcodes, '\n') : text),
];
const spaces = replace(/&nbsp;|&#160;|&#xa0;|\u00A0/gi, ' ');

const wordSteps: readonly Step[] = [
	...shared,
	spaces,
	replace(/&\S+?;/g, ''),
	replace(/--|[\u2013\u2014]/g, ' '),
	// Punctuation that stands alone is no word.
	replace(/[!-,./:-@[-`{-~\u0080-\u00BF\u00D7\u00F7\u2010-\u2027\u2030-\u205E\u20A0-\u2BFF]/g, ''),
];

const characterSteps: readonly Step[] = [
	...shared,
	// One character, though it takes two places in a text.
	replace(/[\uD800-\uDBFF][\uDC00-\uDFFF]/g, 'a'),
	spaces,
	replace(/&\S+?;/g, 'a'),
];

/** How many words or characters a reader sees in an HTML text. */
export function count(text: string, type?: string, userSettings?: Partial<CountSettings>): number {
	const settings = { ...defaultSettings, ...userSettings };
	const names = settings.l10n?.shortcodes ?? [];
	const shortcodes =
		names.length > 0 ? new RegExp(`\\[/?(?:${names.join('|')})[^\\]]*?\\]`, 'g') : undefined;
	const isOfCharacters =
		type === 'characters_including_spaces' || type === 'characters_excluding_spaces';
	const tidy = (isOfCharacters ? characterSteps : wordSteps).reduce(
		(current, step) => step(current, shortcodes),
		text,
	);
	const pattern = settings[`${isOfCharacters ? type : 'words'}RegExp`];
	return `${tidy}\n`.match(pattern)?.length ?? 0;
}
