import { useState } from 'react';

/** The value, or while there is none the last one: what fades out keeps showing what it showed. */
export function useCachedTruthy<Value>(value: Value): Value {
	const [cached, setCached] = useState(value);
	if (value && value !== cached) setCached(value);
	return value || cached;
}
