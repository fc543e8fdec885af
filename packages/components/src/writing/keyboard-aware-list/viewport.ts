import { createContext } from 'react';

import { isInside } from './caret';
import type { Part } from './caret';
import { measure } from './caret-follower';
import type { NativeView } from './caret-follower';

/** A list reports its scrolling once in this many points. */
export const SCROLL_STEP = 100;

/**
 * How long a new row may take to reach its final height, in milliseconds: its text fields get their heights
 * some frames after they are rendered.
 */
export const SETTLING = 250;

/** A list with no more rows than this, at all depths together, gains nothing by leaving some out. */
const FEW_ROWS = 60;

interface Scroller {
	getView: () => NativeView | null | undefined;
	scrollTo: (offset: number, animated: boolean) => void;
	/** Renders the content with this lift, and then calls `onLifted`. */
	drawLift: (lift: Lift) => void;
	/**
	 * Checks once more whether the caret is visible. A list that was shorter for a moment may have scrolled
	 * back without an event.
	 */
	onSettled: () => void;
}

/**
 * A shift of the list's content. A phone stops a gliding list as soon as the scroll position is set. So the
 * content is shifted instead, and the list is scrolled by the same distance once it rests.
 */
export interface Lift {
	/** How far the content is shifted upwards. */
	height: number;
	/** The shift that has just been removed, by which the list has to be scrolled. */
	released?: number;
}

/**
 * A row, or the end of the content, that keeps its position on the screen while the rows around it are
 * mounted and get their final heights.
 */
interface Goal {
	view: NativeView | 'end';
	/** The distance of the row from the top of the list. */
	place: number;
	/** The scroll position that was last set for this goal. */
	offset: number;
}

/**
 * Called when the viewport may have changed. `isSettled` tells whether the rows have had the time to get
 * their final heights.
 */
type Listener = (isSettled: boolean) => void;

export type Viewport = ReturnType<typeof createViewport>;

/**
 * Tracks the part of a list that is on the screen. The viewport notifies its listeners when that part has
 * moved. It also keeps the visible content in place when rows above the screen turn out to be higher or lower
 * than assumed.
 */
export function createViewport({ getView, scrollTo, drawLift, onSettled }: Scroller) {
	const listeners = new Set<Listener>();
	const rows = new Set<NativeView>();
	let rowCount = 0;
	let isLong = false;
	/** The focused text, which grows and shrinks while the user writes. */
	let written: NativeView | undefined;
	/**
	 * What must not move on the screen: the upper edge of the text that the user writes in, or the lower edge
	 * of a row. `edge` is measured as if the content weren't lifted.
	 */
	let anchor: { view: NativeView; edge: number } | undefined;
	/** The last scroll that was requested. A phone carries it out one frame later. */
	let asked: { from: number; to: number } | undefined;
	let goal: Goal | undefined;
	let isGliding = false;
	const lift = { wanted: 0, drawn: 0 };
	let timer: ReturnType<typeof setTimeout> | undefined;

	const report = (isSettled: boolean) => listeners.forEach((listener) => listener(isSettled));
	const getEnd = (list: NativeView) => Math.max(0, list.scrollHeight - list.clientHeight);

	function getOffset({ scrollTop }: NativeView): number {
		if (asked?.from !== scrollTop) asked = undefined;
		return asked?.to ?? scrollTop;
	}

	const limit = (offset: number, list: NativeView) => Math.max(0, Math.min(offset, getEnd(list)));

	function setOffset(offset: number, list: NativeView): void {
		asked = { from: list.scrollTop, to: limit(offset, list) };
		scrollTo(asked.to, false);
	}

	/**
	 * Chooses what must not move: the text that the user writes in if it is on the screen, or else the first
	 * row, at any depth, that ends below the top of the screen.
	 */
	function dropAnchor(list: NativeView): void {
		const offset = getOffset(list);
		anchor = undefined;
		if (offset <= 0) return;
		if (written?.isConnected) {
			const { top, height } = measure(written, list);
			if (top + height > offset && top < offset + list.clientHeight) {
				anchor = { view: written, edge: top + lift.drawn };
				return;
			}
		}
		const origin = list.getBoundingClientRect().top - list.scrollTop;
		let nearest = Infinity;
		for (const view of rows) {
			const frame = view.getBoundingClientRect();
			const [top, bottom] = [frame.top - origin, frame.bottom - origin];
			if (bottom > offset && bottom < nearest && top < offset + list.clientHeight) {
				nearest = bottom;
				anchor = { view, edge: bottom + lift.drawn };
			}
		}
	}

	/**
	 * Returns the scroll position at which the row of the goal is at its `place`, or at which the end of the
	 * content is visible.
	 */
	const getWanted = ({ view, place }: Goal, list: NativeView) =>
		limit(view === 'end' ? Infinity : measure(view, list).top - place, list);

	/**
	 * Whether a row is clearly outside the screen. A row just beyond the edge, such as a new line, isn't far.
	 */
	function isFar({ top, height }: Part, list: NativeView): boolean {
		const offset = getOffset(list);
		return Math.max(offset - top - height, top - offset - list.clientHeight) >= SCROLL_STEP;
	}

	function holdPlace(list: NativeView): void {
		if (goal && (goal.view === 'end' || goal.view.isConnected)) {
			const offset = getWanted(goal, list);
			// If the same position were set again, a list that is still on its way there would jump.
			if (Math.abs(offset - goal.offset) >= 0.5) setOffset((goal.offset = offset), list);
			return;
		}
		// No bounce goes this far: the rows that were on the screen have been removed from the list.
		const isBeyondEnd = getOffset(list) > getEnd(list) + list.clientHeight / 2;
		if (!anchor?.view.isConnected) {
			if (isBeyondEnd) setOffset(Infinity, list);
			return;
		}
		const { top, height } = measure(anchor.view, list);
		const moved = top + (anchor.view === written ? 0 : height) + lift.drawn - anchor.edge;
		if (Math.abs(moved) < 0.5) return;
		if (isGliding) return drawLift({ height: (lift.wanted += moved) });
		const offset = getOffset(list);
		// A list that is scrolled to its end has already moved along with its shrinking content.
		const isTakenAlong = moved < 0 && offset >= getEnd(list) - 1;
		setOffset(isTakenAlong ? Infinity : offset + moved, list);
	}

	function releaseLift(): void {
		if (isGliding || lift.wanted === 0) return;
		drawLift({ height: 0, released: lift.wanted });
		lift.wanted = 0;
	}

	/**
	 * Whether the list has moved away from the goal without a touch, for example because of a screen reader
	 * or a dragged block.
	 */
	function hasLeft({ view, offset }: Goal, list: NativeView): boolean {
		const way = getOffset(list) - Math.min(offset, getEnd(list));
		// While new rows are still low, the list is shorter and scrolls back by itself, but not this far.
		return view === 'end' ? way < -SCROLL_STEP / 2 : Math.abs(way) > list.clientHeight;
	}

	function settleLater(): void {
		clearTimeout(timer);
		timer = setTimeout(() => {
			asked = undefined;
			onSettled();
			goal = undefined;
			releaseLift();
			report(true);
		}, 2 * SETTLING);
	}

	return {
		/** The measured or assumed heights of the rows, by their keys. They are kept when a row is unmounted. */
		heights: new Map<string, number>(),
		follow(listener: Listener) {
			listeners.add(listener);
			return () => void listeners.delete(listener);
		},
		/** Returns the part of the content that is on the screen, relative to the top of a view. */
		getSeenPart(from: NativeView): Part | undefined {
			const list = getView();
			return list?.clientHeight
				? { top: getOffset(list) - measure(from, list).top, height: list.clientHeight }
				: undefined;
		},
		/** A long list stays long, although its row count falls when rows that contain others are left out. */
		isLong: () => isLong,
		/** Counts the rows of a stack, mounted or not, until the returned function is called. */
		addStack(length: number) {
			rowCount += length;
			isLong ||= rowCount > FEW_ROWS;
			return () => void (rowCount -= length);
		},
		/**
		 * Rows that are added, removed or rearranged are supposed to move the others, so no row is kept in
		 * place.
		 */
		onRearrange: () => void (anchor = undefined),
		addRow(view: NativeView) {
			rows.add(view);
			return () => void rows.delete(view);
		},
		getOffset,
		/**
		 * Keeps a row in place until the rows around it have settled. If the row is far from the screen, the
		 * list jumps to it. Returns whether it has done so.
		 */
		jumpTo(view: NativeView): boolean {
			const list = getView();
			goal = undefined;
			if (!list?.clientHeight) return false;
			const frame = measure(view, list);
			const isJump = isFar(frame, list);
			const offset = getOffset(list);
			const place = isJump ? list.clientHeight / 4 : frame.top - offset;
			goal = { view, place, offset };
			if (isJump) setOffset((goal.offset = getWanted(goal, list)), list);
			settleLater();
			return isJump;
		},
		/** Whether the list keeps the row around this field in place. */
		isGoalAround(field: Part): boolean {
			const list = getView();
			if (!list || !goal || goal.view === 'end') return false;
			return isInside(field.top, measure(goal.view, list));
		},
		/**
		 * Scrolls to a position at which the caret is visible. The goal's row then stays where it is after
		 * the scroll.
		 */
		scrollTo(offset: number) {
			const list = getView();
			if (!list) return;
			if (goal?.view === 'end') goal = undefined;
			else if (goal) goal = { ...goal, place: measure(goal.view, list).top - offset, offset };
			// An animated scroll over a long distance would render all rows in between.
			if (Math.abs(offset - getOffset(list)) > list.clientHeight) setOffset(offset, list);
			else scrollTo(offset, true);
		},
		onScroll() {
			const list = getView();
			if (!list) return;
			if (goal && hasLeft(goal, list)) goal = undefined;
			// Corrects the position now, because the layout event of changed rows may come only after this
			// scroll event.
			if (isGliding && !goal) holdPlace(list);
			dropAnchor(list);
			if (isLong && !goal && list.scrollTop > 0 && list.scrollTop >= getEnd(list) - 1) {
				goal = { view: 'end', place: 0, offset: list.scrollTop };
				settleLater();
			}
			report(false);
		},
		onContentLayout() {
			const list = getView();
			if (!list) return;
			if (goal?.view === 'end' && hasLeft(goal, list)) goal = undefined;
			holdPlace(list);
			dropAnchor(list);
			report(false);
			settleLater();
		},
		onListLayout: () => report(false),
		onFocus(view: NativeView) {
			const list = getView();
			written = view;
			if (list) dropAnchor(list);
		},
		onBlur(view: NativeView) {
			const list = getView();
			if (written !== view) return;
			written = undefined;
			if (list) dropAnchor(list);
		},
		onTouch() {
			goal = undefined;
			isGliding = false;
			// The shift isn't removed at once, because the finger may have flung the list again by then.
			if (lift.wanted !== 0) settleLater();
		},
		onLifted({ height, released }: Lift) {
			const list = getView();
			lift.drawn = height;
			if (list && released) setOffset(getOffset(list) + released, list);
		},
		onGlideStart: () => void (isGliding = true),
		onGlideEnd() {
			isGliding = false;
			releaseLift();
		},
		stop: () => clearTimeout(timer),
	};
}

export const ViewportContext = createContext<Viewport | null>(null);
