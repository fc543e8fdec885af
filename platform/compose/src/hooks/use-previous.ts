import { useEffect, useRef } from 'react';

/** Returns the value from the last rendering, or undefined at the first one. */
export function usePrevious<Value>(value: Value): Value | undefined {
	const previous = useRef<Value>(undefined);
	useEffect(() => {
		previous.current = value;
	});
	return previous.current;
}
