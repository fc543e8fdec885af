import { isShallowEqual } from '@veltrane/is-shallow-equal';
import { useRef } from 'react';

/** Returns the former object as long as its members are equal. */
export function useStable<Value>(value: Value): Value {
	const held = useRef(value);
	if (!isShallowEqual(held.current, value)) {
		held.current = value;
	}
	return held.current;
}
