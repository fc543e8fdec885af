import { nextConnection } from '@veltrane/host';
import { useState } from 'react';

/** For a view that fetches once: the key by which it is drawn anew when the phone is back on the network after it failed. */
export function useLoadAgain(): [key: number, onError: () => void] {
	const [key, setKey] = useState(0);
	return [key, () => void nextConnection().then(() => setKey(key + 1))];
}
