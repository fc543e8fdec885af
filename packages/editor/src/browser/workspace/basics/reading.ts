import { _x } from '@veltrane/i18n';
import { useMemo } from 'react';
import { count } from '../../../word-count/count';

const WORDS_A_MINUTE = 189;

/** How long a text is, in words or in what its language counts in their place, and in minutes. */
export function useReading(content: string): { words: number; minutes: number } {
	/* translators: "words", "characters_excluding_spaces" or "characters_including_spaces": what your language counts. */
	const type = _x('words', 'Word count type. Do not translate!');
	const words = useMemo(() => count(content, type), [content, type]);
	return { words, minutes: Math.round(words / WORDS_A_MINUTE) };
}
