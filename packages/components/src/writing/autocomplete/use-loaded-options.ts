import { useEffect, useMemo, useRef, useState } from 'react';

import { normalizeTextString } from '../../basics/strings';
import type { CompleterOption, LoadingCompleter, UseOptions } from './types';

/** How long typing has to rest before the options are loaded anew. */
const PAUSE = 250;

const toWords = (text: string) => normalizeTextString(text).split(/\s+/).filter(Boolean);

/** The options of a completer that loads them, by the words that each typed word begins. */
export function createLoadedOptions<Value>({
	name,
	options,
	getOptionKeywords,
	getOptionLabel,
}: LoadingCompleter<Value>): UseOptions<Value> {
	const matches = (value: Value, filterValue: string) => {
		const keywords = getOptionKeywords(value).flatMap(toWords);
		return toWords(filterValue).every((word) =>
			keywords.some((keyword) => keyword.startsWith(word)),
		);
	};

	return function useLoadedOptions(filterValue) {
		const [loaded, setLoaded] = useState<{ for?: string; values: readonly Value[] }>({
			values: [],
		});
		const isFirst = useRef(true);

		useEffect(() => {
			let isWanted = true;
			const receive = (values: readonly Value[]) => {
				if (isWanted) {
					setLoaded({ for: filterValue, values });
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
			() =>
				loaded.values
					.map((value, index): CompleterOption<Value> => ({
						key: `${name}-${index}`,
						value,
						label: getOptionLabel(value),
					}))
					.filter(({ value }) => matches(value, filterValue)),
			[loaded, filterValue],
		);
		return [matching, loaded.for !== filterValue];
	};
}
