import { createContext } from 'react';

import { isInside } from './caret';
import type { Part } from './caret';
import { measure } from './caret-follower';
import type { NativeView } from './caret-follower';

/** A list tells of its scrolling once in so many points. */
export const SCROLL_STEP = 100;

/** In milliseconds: the fields of a new row learn their heights some frames after they are drawn. */
export const SETTLING = 250;

/** With no more rows than these, at all depths together, nothing is gained by leaving some out. */
const FEW_ROWS = 60;

interface Scroller {
	getView: () => NativeView | null | undefined;
	scrollTo: (offset: number, animated: boolean) => void;
	/** Draws the content so, and then calls `onLifted`. */
	drawLift: (lift: Lift) => void;
	/** Sees to the caret a last time: a list that was shorter for a moment may have gone back, and tells nobody. */
	onSettled: () => void;
}

/**
 * A phone stops a list that glides when it is told where to be. So the content is moved instead, and the
 * list scrolled by as much once it rests.
 */
export interface Lift {
	/** How far above its place the content lies. */
	height: number;
	/** How far it has just been let down. */
	released?: number;
}

/**
 * A row, or the content's end, that keeps its place on the screen while the rows around it come and find
 * their heights.
 */
interface Goal {
	view: NativeView | 'end';
	/** How far below the list's top the row is to begin. */
	place: number;
	/** Where the list was last sent for it. */
	offset: number;
}

/** Hears whether the rows have had the time to find their heights. */
type Listener = (isSettled: boolean) => void;

export type Viewport = ReturnType<typeof createViewport>;

/**
 * The part of a list that is on the screen. It tells those who follow it when that has moved, and keeps
 * what is being read in its place when rows above turn out higher or lower than they were taken to be.
 */
export function createViewport({ getView, scrollTo, drawLift, onSettled }: Scroller) {
	const listeners = new Set<Listener>();
	const rows = new Set<NativeView>();
	let rowCount = 0;
	let isLong = false;
	/** `bottom` counts as if the content weren't lifted. */
	let anchor: { view: NativeView; bottom: number } | undefined;
	/** A phone scrolls a frame after it is told to. */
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

	/** Takes the row, of any depth, that is the first to end below the screen's top. */
	function dropAnchor(list: NativeView): void {
		const offset = getOffset(list);
		anchor = undefined;
		if (!isLong || offset <= 0) return;
		const origin = list.getBoundingClientRect().top - list.scrollTop;
		let nearest = Infinity;
		for (const view of rows) {
			const frame = view.getBoundingClientRect();
			const [top, bottom] = [frame.top - origin, frame.bottom - origin];
			if (bottom > offset && bottom < nearest && top < offset + list.clientHeight) {
				nearest = bottom;
				anchor = { view, bottom: bottom + lift.drawn };
			}
		}
	}

	/** Where the list shows its goal in its place. */
	const getWanted = ({ view, place }: Goal, list: NativeView) =>
		limit(view === 'end' ? Infinity : measure(view, list).top - place, list);

	/** Whether nothing of a row is on the screen or just beyond its edge, as a new line is. */
	function isFar({ top, height }: Part, list: NativeView): boolean {
		const offset = getOffset(list);
		return Math.max(offset - top - height, top - offset - list.clientHeight) >= SCROLL_STEP;
	}

	function holdPlace(list: NativeView): void {
		if (goal && (goal.view === 'end' || goal.view.isConnected)) {
			const offset = getWanted(goal, list);
			// Sent there again, a list that is still on its way would jump.
			if (Math.abs(offset - goal.offset) >= 0.5) setOffset((goal.offset = offset), list);
			return;
		}
		// Further than any bounce goes: what was on the screen has left the list.
		const isBeyondEnd = getOffset(list) > getEnd(list) + list.clientHeight / 2;
		if (!anchor?.view.isConnected) {
			if (isBeyondEnd) setOffset(Infinity, list);
			return;
		}
		const { top, height } = measure(anchor.view, list);
		const moved = top + height + lift.drawn - anchor.bottom;
		if (Math.abs(moved) < 0.5) return;
		if (isGliding) return drawLift({ height: (lift.wanted += moved) });
		const offset = getOffset(list);
		// At its end, a list that shrinks has taken the screen along already.
		const isTakenAlong = moved < 0 && offset >= getEnd(list) - 1;
		setOffset(isTakenAlong ? Infinity : offset + moved, list);
	}

	function releaseLift(): void {
		if (isGliding || lift.wanted === 0) return;
		drawLift({ height: 0, released: lift.wanted });
		lift.wanted = 0;
	}

	/** Whether something without a touch, such as a screen reader or a dragged block, has scrolled away. */
	function hasLeft({ view, offset }: Goal, list: NativeView): boolean {
		const way = getOffset(list) - Math.min(offset, getEnd(list));
		// A list that is shorter for a moment, as new rows are, goes back by itself, but not that far.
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
		/** The heights that rows had or are taken to have, by their keys. They outlive the rows' views. */
		heights: new Map<string, number>(),
		follow(listener: Listener) {
			listeners.add(listener);
			return () => void listeners.delete(listener);
		},
		/** What is on the screen, counted from the top of a view. */
		getSeenPart(from: NativeView): Part | undefined {
			const list = getView();
			return list?.clientHeight
				? { top: getOffset(list) - measure(from, list).top, height: list.clientHeight }
				: undefined;
		},
		/** Once long, always: the count falls again as rows that hold others are left out. */
		isLong: () => isLong,
		/** Counts the rows of a stack, drawn or not, until the returned function is called. */
		addStack(length: number) {
			rowCount += length;
			isLong ||= rowCount > FEW_ROWS;
			return () => void (rowCount -= length);
		},
		/** Rows that come, go or change places are meant to move the others. */
		onRearrange: () => void (anchor = undefined),
		addRow(view: NativeView) {
			rows.add(view);
			return () => void rows.delete(view);
		},
		getOffset,
		/** Stays with a row until those around it have settled. Jumps there if it is far from the screen, and tells so. */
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
		/** Whether the list is to stay with the row around a field. */
		isGoalAround(field: Part): boolean {
			const list = getView();
			if (!list || !goal || goal.view === 'end') return false;
			return isInside(field.top, measure(goal.view, list));
		},
		/** Goes where the caret is seen, and keeps the goal's row where it then is. */
		scrollTo(offset: number) {
			const list = getView();
			if (!list) return;
			if (goal?.view === 'end') goal = undefined;
			else if (goal) goal = { ...goal, place: measure(goal.view, list).top - offset, offset };
			// On a long way all the rows between would be drawn.
			if (Math.abs(offset - getOffset(list)) > list.clientHeight) setOffset(offset, list);
			else scrollTo(offset, true);
		},
		onScroll() {
			const list = getView();
			if (!list) return;
			if (goal && hasLeft(goal, list)) goal = undefined;
			// The news of rows that have changed may come after this.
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
		onTouch() {
			goal = undefined;
			isGliding = false;
			// Not at once: by now the finger may have flung the list again.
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
