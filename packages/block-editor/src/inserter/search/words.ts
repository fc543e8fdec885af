import { memoize } from '@veltrane/compose/plain';
import removeAccents from 'remove-accents';

// These functions are memoized, as a search compares the same texts at every key stroke.

/** Returns the text in lower case, without accents, and without the "/" that opens the list of blocks. */
export const normalizeString = memoize((text: string) =>
	removeAccents(text).replace(/^\//, '').toLowerCase(),
);

/** Matches a lower-case letter or digit before a capital, where a new word begins. */
const BEFORE_CAPITAL = /([\p{Ll}\p{Lo}\p{N}])([\p{Lu}\p{Lt}])/gu;
/** Matches the last of several capitals if a lower-case letter follows: a new word begins there. */
const AFTER_CAPITALS = /([\p{Lu}\p{Lt}])([\p{Lu}\p{Lt}][\p{Ll}\p{Lo}])/gu;
const SEPARATORS = /[\p{C}\p{P}\p{S}]+/gu;

/** Splits a text of any script into words, in lower case. */
export const extractWords = memoize((text: string): readonly string[] =>
	text
		.replace(BEFORE_CAPITAL, '$1 $2')
		.replace(AFTER_CAPITALS, '$1 $2')
		.replace(SEPARATORS, ' ')
		.toLowerCase()
		.split(' ')
		.filter(Boolean),
);

export const getNormalizedSearchTerms = (text: string): readonly string[] =>
	extractWords(normalizeString(text));
