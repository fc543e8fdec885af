import type { View } from 'react-native';

import { enterField, findCaret, isInside, moveCaret, offsetToShow, partAround } from './caret';
import type { CaretInText, Frame, Part } from './caret';

/** The properties for measuring that a phone's views share with a browser's elements. */
export type NativeView = Pick<
	Element,
	'getBoundingClientRect' | 'isConnected' | 'scrollTop' | 'scrollHeight' | 'clientHeight'
> &
	Pick<View, 'measure'>;

export interface List {
	/** Returns the view that scrolls, if it is mounted. */
	getView: () => NativeView | null | undefined;
	scrollTo: (offset: number) => void;
	/** Returns the scroll position that the list has or is about to have. */
	getOffset?: (list: NativeView) => number;
	/** Returns the caret's position in the text of the focused field, if it is known. */
	getCaret?: () => CaretInText | undefined;
	/** Whether the caret of this field must become visible, even if it wasn't before. */
	isWanted?: (field: Frame) => boolean;
	/** Whether the list may scroll by itself now. */
	canFollow?: () => boolean;
	/** Returns how much of the list other views cover at its bottom. */
	getCoveredHeight?: () => number;
	/** Returns how much of the list other views cover at its top. */
	getCoveredTop?: () => number;
}

const countRest = (known?: CaretInText) => known && known.text.length - known.offset;

/** How long a touch takes at most to move the caret, in milliseconds. */
const TOUCHING = 250;

/** Returns the position and size of a view within the content of its list. */
export function measure(view: NativeView, list: NativeView): Frame {
	const { top, width, height } = view.getBoundingClientRect();
	return { top: top - list.getBoundingClientRect().top + list.scrollTop, width, height };
}

interface Field {
	view: NativeView;
	frame: Frame;
	/** The number of characters after the caret. Typing doesn't change this number. */
	rest?: number;
	hasFocus: boolean;
}

/**
 * Keeps the caret visible while the user types into the fields of a list. No phone reports where the caret is
 * on the screen. Its position is calculated from the touch in the field and the growth of the field since
 * then, or from the caret's position in the text.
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
	/**
	 * The distance of the list from the top of the editor, from which touches are measured too. The editor
	 * need not begin at the top of the screen.
	 */
	let listTop = 0;
	const findList = () =>
		getView()?.measure((_x, _y, _width, _height, _pageX, pageY) => {
			listTop = pageY;
		});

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

	/** Uses the last touch as the position of the caret if it was in the field, and returns whether it was. */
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
				// The field has the focus again, for example after a sheet has closed, and the caret hasn't
				// moved in its text.
				caret = moveCaret(caret, last.frame, frame);
			} else {
				caret = known ? findCaret(known, frame) : enterField(caret, frame);
			}
		}
		if (canFollow()) {
			showCaret(frame, list);
		}
	}

	/**
	 * Updates the caret's position after its field may have moved or changed its size. Returns whether the
	 * caret was visible before.
	 */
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

	/** Keeps the caret of the focused field visible after the field has moved or changed its size. */
	function follow(isCaretWanted: boolean): void {
		const list = getView();
		if (!field?.hasFocus || !list) {
			return;
		}
		const { view, frame: before } = field;
		const after = measure(view, list);
		if (after.width === 0) {
			// The field was removed together with its focus.
			return;
		}
		const wasSeen = trackCaret(field, after, list);
		const isNews = isCaretWanted || after.height !== before.height || isWanted(after);
		// If the user has scrolled away to read, the list doesn't return to the caret until the next line is
		// typed.
		if (canFollow() && (wasSeen || isNews)) {
			showCaret(after, list);
		}
	}

	return {
		onTouch(pageY: number) {
			// A sheet moves with its height, which is no layout event for the list in it.
			findList();
			touch = pageY - listTop + (getView()?.scrollTop ?? 0);
		},
		/** Forgets the last touch: it was the start of a scroll and hasn't moved the caret. */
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
			findList();
			follow(true);
		},
		onContentLayout: () => follow(false),
		scrollToPart(part: Part) {
			const list = getView();
			if (list) {
				show(part, list);
			}
		},
		/**
		 * Scrolls until the view is visible. If the view is too high for that and contains the caret, scrolls
		 * to the caret.
		 */
		scrollToView(view: NativeView) {
			const list = getView();
			if (!list) {
				return;
			}
			const frame = measure(view, list);
			// A touch or a key may have moved the caret within its text, which doesn't cause a layout event.
			if (field?.view.isConnected) trackCaret(field, measure(field.view, list), list);
			if (frame.height > getSeenPart(list).height && isInside(caret, frame)) {
				showCaret(frame, list);
			} else {
				show(frame, list);
			}
		},
	};
}
