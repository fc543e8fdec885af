import { useEffect, useRef } from 'react';

/** The value as it was when the view was last drawn; nothing the first time. */
export function usePrevious<Value>(value: Value): Value | undefined {
	const previous = useRef<Value>(undefined);
	useEffect(() => {
		previous.current = value;
	});
	return previous.current;
}
