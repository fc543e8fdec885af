import { useState } from 'react';

interface Values {
	value?: number;
	/** Replaces a value that is missing or 0 when the row is first rendered. */
	defaultValue?: number;
	min?: number;
}

/**
 * Returns the number that all parts of a row show, and a function that sets it. The number that the row has
 * set counts until the caller passes another value.
 */
export function useCurrentValue({
	value,
	defaultValue,
	min = 0,
}: Values): [number, (value: number) => void] {
	const [{ given, current }, setState] = useState({
		given: value,
		current: value || defaultValue || (value ?? min),
	});
	if (!Object.is(value, given)) {
		setState({ given: value, current: value ?? min });
	}
	return [current, (next) => setState({ given: value, current: next })];
}
