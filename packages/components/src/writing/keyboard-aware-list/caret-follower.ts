import type { View } from 'react-native';

import { enterField, findCaret, isInside, moveCaret, offsetToShow, partAround } from './caret';
import type { CaretInText, Frame, Part } from './caret';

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
	/** How far it is scrolled, or soon will be. */
	getOffset?: (list: NativeView) => number;
	/** The caret of the focused field, if that tells of it. */
	getCaret?: () => CaretInText | undefined;
	/** Whether the caret of this field is to be seen, even if it wasn't before. */
	isWanted?: (field: Frame) => boolean;
	/** Whether the list may scroll by itself now. */
	canFollow?: () => boolean;
	/** How much of the list's bottom lies under other views. */
	getCoveredHeight?: () => number;
	/** And how much of its top. */
	getCoveredTop?: () => number;
}

const countRest = (known?: CaretInText) => known && known.text.length - known.offset;

/** In milliseconds: a touch has put the caret into the text by then. */
const TOUCHING = 250;

/** Where a view lies within the content of its list. */
export function measure(view: NativeView, list: NativeView): Frame {
	const { top, width, height } = view.getBoundingClientRect();
	return { top: top - list.getBoundingClientRect().top + list.scrollTop, width, height };
}

interface Field {
	view: NativeView;
	frame: Frame;
	/** How many characters are behind the caret. Typing leaves them as they are. */
	rest?: number;
	hasFocus: boolean;
}

/**
 * Keeps the caret of the fields in a list in view. No phone tells where it is on the screen: that follows
 * from where the field was touched and how it has grown since, or from the caret's place in the text.
 */
export function createCaretFollower({
	getView,
	scrollTo,
	getOffset = (list) => list.scrollTop,
	getCaret = () => undefined,
	isWanted = () => false,
	canFollow = () => true,
	getCoveredHeight = () => 0,
	getCoveredTop = () => 0,
}: List) {
	let field: Field | undefined;
	let caret = 0;
	let touch: number | undefined;
	/** Touches count from the editor's top, which need not be the screen's. */
	let listTop = 0;

	const getSeenPart = (list: NativeView): Part => ({
		top: getOffset(list) + getCoveredTop(),
		height: list.clientHeight - getCoveredTop() - getCoveredHeight(),
	});

	function show(part: Part, list: NativeView): void {
		const seen = getSeenPart(list);
		const offset = Math.max(0, offsetToShow(part, seen) - getCoveredTop());
		if (seen.height > 0 && Math.abs(offset - getOffset(list)) >= 1) {
			scrollTo(offset);
		}
	}

	const showCaret = (frame: Frame, list: NativeView) =>
		show(partAround(caret, frame, getSeenPart(list)), list);

	/** Takes the last touch for the caret's place, if it was in the field. */
	function takeTouch(frame: Frame): boolean {
		const isTouched = touch !== undefined && isInside(touch, frame);
		if (isTouched) caret = touch!;
		touch = undefined;
		return isTouched;
	}

	function enter(view: NativeView, list: NativeView): void {
		const last = field?.view === view ? field : undefined;
		const frame = measure(view, list);
		field = { view, frame, hasFocus: true };
		if (takeTouch(frame)) {
			setTimeout(() => {
				if (field?.view === view) field.rest = countRest(getCaret());
			}, TOUCHING);
		} else {
			const known = getCaret();
			field.rest = countRest(known);
			if (last && last.rest === field.rest) {
				// Back from a sheet.
				caret = moveCaret(caret, last.frame, frame);
			} else {
				caret = known ? findCaret(known, frame) : enterField(caret, frame);
			}
		}
		if (canFollow()) {
			showCaret(frame, list);
		}
	}

	/** Finds the caret again in its field, which may have another place and size by now. Tells whether it was in sight. */
	function trackCaret(inField: Field, after: Frame, list: NativeView): boolean {
		const { frame: before, rest } = inField;
		inField.frame = after;
		const known = getCaret();
		if (known) touch = undefined;
		else takeTouch(before);
		const wasSeen = isInside(caret, getSeenPart(list));
		if (known && rest !== undefined && rest !== countRest(known)) {
			caret = findCaret(known, after);
			inField.rest = countRest(known);
		} else {
			caret = moveCaret(caret, before, after);
		}
		return wasSeen;
	}

	/** Follows the focused field to its new place and size. */
	function follow(isCaretWanted: boolean): void {
		const list = getView();
		if (!field?.hasFocus || !list) {
			return;
		}
		const { view, frame: before } = field;
		const after = measure(view, list);
		if (after.width === 0) {
			// It was taken away together with the focus.
			return;
		}
		const wasSeen = trackCaret(field, after, list);
		const isNews = isCaretWanted || after.height !== before.height || isWanted(after);
		// Whoever has scrolled away to read is left there until the next line is typed.
		if (canFollow() && (wasSeen || isNews)) {
			showCaret(after, list);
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
				enter(view, list);
			}
		},
		onBlur(view: NativeView) {
			if (field?.view === view) {
				field.hasFocus = false;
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
		/** Scrolls until the view can be seen, or the caret in one that is too high for that. */
		scrollToView(view: NativeView) {
			const list = getView();
			if (!list) {
				return;
			}
			const frame = measure(view, list);
			// A touch or a key may have moved it within its text, for which nothing is laid out anew.
			if (field?.view.isConnected) trackCaret(field, measure(field.view, list), list);
			if (frame.height > getSeenPart(list).height && isInside(caret, frame)) {
				showCaret(frame, list);
			} else {
				show(frame, list);
			}
		},
	};
}
