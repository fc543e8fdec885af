import { useCallback } from 'react';
import type { RefCallback } from 'react';

/**
 * Returns a ref that makes an element keep the white space of its text, and show its caret even when it is
 * empty.
 */
export function useDefaultStyle(): RefCallback<HTMLElement> {
	return useCallback((element: HTMLElement | null) => {
		if (element) {
			element.style.whiteSpace = 'pre-wrap';
			element.style.minWidth = '1px';
		}
	}, []);
}
