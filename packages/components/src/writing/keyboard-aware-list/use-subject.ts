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
 * Keeps the edited view of a list visible above a sheet that changes it, and returns the view to its former
 * position when the sheet closes. `sheetTop` is infinite while there is no such sheet. The returned function
 * must be called with the edited view, and again after every change in it.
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
			// An undo may have led to another view, and after a rotation of the phone the former position has
			// no meaning.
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
