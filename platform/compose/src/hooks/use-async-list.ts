import { startTransition, useEffect, useMemo, useState } from 'react';

/** The beginning of a list, an item longer with every turn: for items that are costly to draw. */
export function useAsyncList<Item>(list: readonly Item[]): readonly Item[] {
	const [length, setLength] = useState(1);
	useEffect(() => {
		if (length >= list.length) return undefined;
		const timer = setTimeout(() => startTransition(() => setLength(length + 1)));
		return () => clearTimeout(timer);
	}, [length, list.length]);
	return useMemo(() => list.slice(0, length), [list, length]);
}
