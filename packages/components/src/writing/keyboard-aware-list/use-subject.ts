import { useEvent } from '@veltrane/compose';
import { useEffect, useLayoutEffect, useRef } from 'react';

import { measure } from './caret-follower';
import type { NativeView } from './caret-follower';
import type { Viewport } from './viewport';

interface List {
	getView: () => NativeView | undefined;
	viewport: Viewport;
	scrollToView: (view: NativeView) => void;
}

/**
 * Keeps what is worked on in a list above a sheet that changes it, and brings it back to its place when the sheet
 * goes. The top of that sheet is infinite while there is none. The answer is to be told what is worked on, and of
 * every change there.
 */
export function useSubject(sheetTop: number, { getView, viewport, scrollToView }: List) {
	const subject = useRef<NativeView>(undefined);
	const isUnderSheet = sheetTop !== Infinity;
	const show = useEvent(() => {
		if (isUnderSheet && subject.current?.isConnected) scrollToView(subject.current);
	});
	useLayoutEffect(() => {
		const [list, view] = [getView(), subject.current];
		if (!isUnderSheet || !list || !view?.isConnected) return;
		const before = measure(view, list);
		const place = before.top - viewport.getOffset(list);
		return () => {
			// An undo may have led elsewhere, and a phone that was turned has other places.
			if (subject.current !== view || !view.isConnected) return;
			const { top, width } = measure(view, list);
			if (width === before.width) viewport.scrollTo(Math.max(0, top - place));
		};
	}, [getView, isUnderSheet, viewport]);
	useEffect(show, [show, sheetTop]);
	return useEvent((view: NativeView) => {
		subject.current = view;
		show();
	});
}
