import { useState } from 'react';

interface Values {
	value?: number;
	/** Takes the place of a value that is missing or 0 when the row is first drawn. */
	defaultValue?: number;
	min?: number;
}

/**
 * The one number that all parts of a row show: the owner's, and until the owner gives another one, what
 * the row has set.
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
