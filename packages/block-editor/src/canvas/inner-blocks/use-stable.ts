import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { useRef } from 'react';

/** The same object as long as its content is the same. */
export function useStable<Value>(value: Value): Value {
	const held = useRef(value);
	if (!isShallowEqual(held.current, value)) {
		held.current = value;
	}
	return held.current;
}
