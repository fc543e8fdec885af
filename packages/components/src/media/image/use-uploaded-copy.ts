import { isOnPhone } from '@veltrane/url';
import { useState } from 'react';

interface Shown {
	url?: string;
	/**
	 * The key of the view. A local file and its uploaded copy have the same key, so that one view shows both
	 * and is never blank.
	 */
	key?: string;
}

/**
 * Returns what to show for a picture. A local file stays visible until its uploaded copy has been loaded. For
 * this, the caller must load `copyUrl` and then call `showCopy`.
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
