import type { View } from 'react-native';

import { enterField, isInside, moveCaret, offsetToShow, partAround } from './caret';
import type { Frame, Part } from './caret';

/** What the views of a phone, like the elements of a browser, tell of themselves. */
export type NativeView = Pick<
	Element,
	'getBoundingClientRect' | 'isConnected' | 'scrollTop' | 'scrollHeight' | 'clientHeight'
> &
	Pick<View, 'measure'>;

export interface List {
	/** The view that scrolls, while there is one. */
	getView: () => NativeView | null | undefined;
	scrollTo: (offset: number) => void;
	/** Whether the list may scroll by itself now. */
	canFollow?: () => boolean;
	/** How much of the list's bottom lies under other views. */
	getCoveredHeight?: () => number;
	/** And how much of its top. */
	getCoveredTop?: () => number;
}

/** Where a view lies within the content of its list. */
export function measure(view: NativeView, list: NativeView): Frame {
	const { top, width, height } = view.getBoundingClientRect();
	return { top: top - list.getBoundingClientRect().top + list.scrollTop, width, height };
}

/**
 * Keeps the caret of the fields in a list in view. No phone tells where it is in all kinds of fields:
 * that follows from where the field was touched and how it has grown since.
 */
export function createCaretFollower({
	getView,
	scrollTo,
	canFollow = () => true,
	getCoveredHeight = () => 0,
	getCoveredTop = () => 0,
}: List) {
	let field: { view: NativeView; frame: Frame } | undefined;
	let caret = 0;
	let touch: number | undefined;
	/** Touches count from the editor's top, which need not be the screen's. */
	let listTop = 0;

	const getSeenPart = (list: NativeView): Part => ({
		top: list.scrollTop + getCoveredTop(),
		height: list.clientHeight - getCoveredTop() - getCoveredHeight(),
	});

	function show(part: Part, list: NativeView): void {
		const offset = Math.max(0, offsetToShow(part, getSeenPart(list)) - getCoveredTop());
		if (Math.abs(offset - list.scrollTop) >= 1) {
			scrollTo(offset);
		}
	}

	function placeCaret(frame: Frame): void {
		caret = touch !== undefined && isInside(touch, frame) ? touch : enterField(caret, frame);
		touch = undefined;
	}

	/** Follows the focused field to its new place and size. */
	function follow(isCaretWanted: boolean): void {
		const list = getView();
		if (!field || !list) {
			return;
		}
		const before = field.frame;
		const after = measure(field.view, list);
		if (after.width === 0) {
			// It was taken away together with the focus.
			return;
		}
		placeCaret(before);
		const wasSeen = isInside(caret, getSeenPart(list));
		caret = moveCaret(caret, before, after);
		field.frame = after;
		// Whoever has scrolled away to read is left there until the next line is typed.
		if (canFollow() && (isCaretWanted || wasSeen || after.height !== before.height)) {
			show(partAround(caret, after), list);
		}
	}

	return {
		onTouch(pageY: number) {
			touch = pageY - listTop + (getView()?.scrollTop ?? 0);
		},
		/** The touch was the start of a scroll, and has left the caret where it was. */
		onDrag() {
			touch = undefined;
		},
		onFocus(view: NativeView) {
			const list = getView();
			if (list) {
				field = { view, frame: measure(view, list) };
				follow(true);
			}
		},
		onBlur(view: NativeView) {
			if (field?.view === view) {
				field = undefined;
			}
		},
		onListLayout() {
			getView()?.measure((_x, _y, _width, _height, _pageX, pageY) => {
				listTop = pageY;
			});
			follow(true);
		},
		onContentLayout: () => follow(false),
		scrollToPart(part: Part) {
			const list = getView();
			if (list) {
				show(part, list);
			}
		},
		/** Scrolls until the view can be seen. */
		scrollToView(view: NativeView) {
			const list = getView();
			if (list) {
				show(measure(view, list), list);
			}
		},
	};
}
