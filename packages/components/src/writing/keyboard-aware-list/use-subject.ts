import { useEffect, useLayoutEffect, useRef } from 'react';

import type { NativeView } from './caret-follower';
import type { Viewport } from './viewport';

interface List {
	getView: () => NativeView | undefined;
	viewport: Viewport;
	scrollToView: (view: NativeView) => void;
}

/**
 * What is worked on in a list, which it keeps above a sheet that changes it. Then the list goes back to where it was.
 * The top of that sheet is infinite while there is none.
 */
export function useSubject(sheetTop: number, { getView, viewport, scrollToView }: List) {
	const subject = useRef<NativeView>(undefined);
	const isUnderSheet = sheetTop !== Infinity;
	useLayoutEffect(() => {
		const view = getView();
		if (!isUnderSheet || !view) return;
		const offset = viewport.getOffset(view);
		return () => viewport.scrollTo(offset);
	}, [getView, isUnderSheet, viewport]);
	useEffect(() => {
		if (isUnderSheet && subject.current?.isConnected) scrollToView(subject.current);
	}, [isUnderSheet, scrollToView, sheetTop]);
	return subject;
}
