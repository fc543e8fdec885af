import { memoize } from '@veltrane/compose/plain';
import removeAccents from 'remove-accents';

// The same texts are compared at every key stroke of a search.

/** The text without accents, in lower case, and without the "/" that opens the list of blocks. */
export const normalizeString = memoize((text: string) =>
	removeAccents(text).replace(/^\//, '').toLowerCase(),
);

/** A lower-case letter or digit before a capital. */
const BEFORE_CAPITAL = /([\p{Ll}\p{Lo}\p{N}])([\p{Lu}\p{Lt}])/gu;
/** The last capital of several begins the next word. */
const AFTER_CAPITALS = /([\p{Lu}\p{Lt}])([\p{Lu}\p{Lt}][\p{Ll}\p{Lo}])/gu;
const SEPARATORS = /[\p{C}\p{P}\p{S}]+/gu;

/** The words of a text in lower case, in any script. */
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
