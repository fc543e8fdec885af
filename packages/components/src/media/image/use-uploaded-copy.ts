import { isOnPhone } from '@veltrane/url';
import { useState } from 'react';

interface Shown {
	url?: string;
	/** The same for a device's file and its uploaded copy: one view shows both, and never goes blank. */
	key?: string;
}

/**
 * What to show of a picture: a device's file stays until its uploaded copy has been loaded. That has to
 * be told by whoever loads `copyUrl`.
 */
export function useUploadedCopy(url: string | undefined) {
	const [last, setLast] = useState<Shown>({ url, key: url });
	const isWaiting = isOnPhone(last.url) && url !== undefined && !isOnPhone(url);
	const shown = url === last.url || isWaiting ? last : { url, key: url };
	if (shown !== last) {
		setLast(shown);
	}
	return {
		...shown,
		copyUrl: isWaiting ? url : undefined,
		showCopy: () => setLast({ ...shown, url }),
	};
}
