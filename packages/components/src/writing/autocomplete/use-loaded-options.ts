import { fastDeepEqual } from '@veltrane/compose/plain';
import { useEffect, useMemo, useRef, useState } from 'react';

import { normalizeTextString } from '../../basics/strings';
import type { CompleterOption, LoadingCompleter, UseOptions } from './types';

/** How long the user has to pause before the options are loaded again, in milliseconds. */
const PAUSE = 250;

/** Returns the words as they are compared. Sites write "L’été" where most keyboards write "L'été". */
const toWords = (text: string) =>
	normalizeTextString(text).replaceAll('’', "'").split(/\s+/).filter(Boolean);

/** Returns the word, and what follows an apostrophe in it: whoever looks for "L'été" may type "été". */
const toBeginnings = (word: string) => [word, ...word.split("'").slice(1)];

/**
 * Creates a hook for the options of a completer that loads them. An option matches if each typed word begins
 * one of its keywords.
 */
export function createLoadedOptions<Value>({
	name,
	options,
	getOptionKeywords,
	getOptionLabel,
}: LoadingCompleter<Value>): UseOptions<Value> {
	const matches = (value: Value, filterValue: string) => {
		const keywords = getOptionKeywords(value).flatMap(toWords).flatMap(toBeginnings);
		return toWords(filterValue).every((word) =>
			keywords.some((keyword) => keyword.startsWith(word)),
		);
	};

	let made = 0;
	/**
	 * Converts loaded values to options. A value that was offered before keeps its option, because a finger
	 * may already be on it.
	 */
	const toOptions = (
		values: readonly Value[],
		offered: readonly CompleterOption<Value>[],
	): CompleterOption<Value>[] => {
		const known = [...offered];
		return values.map((value) => {
			const index = known.findIndex((option) => fastDeepEqual(option.value, value));
			return index < 0
				? { key: `${name}-${made++}`, value, label: getOptionLabel(value) }
				: known.splice(index, 1)[0]!;
		});
	};

	return function useLoadedOptions(filterValue) {
		const [loaded, setLoaded] = useState<{
			for?: string;
			options: readonly CompleterOption<Value>[];
		}>({ options: [] });
		const isFirst = useRef(true);

		useEffect(() => {
			let isWanted = true;
			const receive = (values: readonly Value[]) => {
				if (isWanted) {
					setLoaded((last) => ({ for: filterValue, options: toOptions(values, last.options) }));
				}
			};
			const timer = setTimeout(
				() => {
					options(filterValue).then(receive, () => receive([]));
				},
				isFirst.current ? 0 : PAUSE,
			);
			isFirst.current = false;
			return () => {
				isWanted = false;
				clearTimeout(timer);
			};
		}, [filterValue]);

		const matching = useMemo(
			() => loaded.options.filter(({ value }) => matches(value, filterValue)),
			[loaded, filterValue],
		);
		return [matching, loaded.for !== filterValue];
	};
}
