import { useCallback } from 'react';
import type { RefCallback } from 'react';

/** A ref that lets an element show its text as it is, and its caret when it is empty. */
export function useDefaultStyle(): RefCallback<HTMLElement> {
	return useCallback((element: HTMLElement | null) => {
		if (element) {
			element.style.whiteSpace = 'pre-wrap';
			element.style.minWidth = '1px';
		}
	}, []);
}
