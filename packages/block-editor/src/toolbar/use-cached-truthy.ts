import { useState } from 'react';

/**
 * Returns the value, or the last truthy one while the value is falsy. A view that fades out so keeps its
 * content.
 */
export function useCachedTruthy<Value>(value: Value): Value {
	const [cached, setCached] = useState(value);
	if (value && value !== cached) setCached(value);
	return value || cached;
}
