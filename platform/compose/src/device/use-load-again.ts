import { nextConnection } from '@veltrane/host';
import { useState } from 'react';

/**
 * For a view that loads something once and may fail. Returns a `key` for that view, and the function to call
 * after a failure. When the phone is connected again, the key changes, so that the view is mounted anew.
 */
export function useLoadAgain(): [key: number, onError: () => void] {
	const [key, setKey] = useState(0);
	return [key, () => void nextConnection().then(() => setKey(key + 1))];
}
