import { speak } from '@veltrane/a11y';
import { useDebounce } from '@veltrane/compose';
import { _n, sprintf } from '@veltrane/i18n';
import { useCallback } from 'react';

/**
 * Returns a function that tells screen readers how many results a search has found, once the user has stopped
 * typing.
 */
export function useAnnounceResults(politeness?: 'assertive'): (count: number) => void {
	const announce = useCallback(
		/* translators: %d: the number of results. */
		(count: number) =>
			speak(sprintf(_n('%d result found.', '%d results found.', count), count), politeness),
		[politeness],
	);
	return useDebounce(announce, 500);
}
