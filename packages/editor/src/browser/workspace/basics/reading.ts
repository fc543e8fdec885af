import { _x } from '@veltrane/i18n';
import { useMemo } from 'react';
import { count } from '../../../word-count/count';

const WORDS_A_MINUTE = 189;

/**
 * Returns the number of words in a text, and the minutes that it takes to read them. For some languages,
 * characters are counted instead of words.
 */
export function useReading(content: string): { words: number; minutes: number } {
	/* translators: "words", "characters_excluding_spaces" or "characters_including_spaces": what your language counts. */
	const type = _x('words', 'Word count type. Do not translate!');
	const words = useMemo(() => count(content, type), [content, type]);
	return { words, minutes: Math.round(words / WORDS_A_MINUTE) };
}
