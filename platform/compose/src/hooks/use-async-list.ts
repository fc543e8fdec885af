import { startTransition, useEffect, useMemo, useState } from 'react';

/**
 * Returns the beginning of a list, which grows by one item at a time, so that items that are slow to render
 * don't block the screen.
 */
export function useAsyncList<Item>(list: readonly Item[]): readonly Item[] {
	const [length, setLength] = useState(1);
	useEffect(() => {
		if (length >= list.length) return undefined;
		const timer = setTimeout(() => startTransition(() => setLength(length + 1)));
		return () => clearTimeout(timer);
	}, [length, list.length]);
	return useMemo(() => list.slice(0, length), [list, length]);
}
