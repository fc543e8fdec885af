/** A user who touches the screen with one finger. */
import { emitInput } from '../fabric/events';
import { heldBy } from '../fabric/flattening';
import { isDrawn, screen } from '../fabric/tree';
import { behaviours, type Frame, type Point, type View } from '../fabric/view';
import { chooseAction } from '../modules/action-sheet';
import { gestureAround, gesturesAround } from '../modules/gestures';
import { now, wait } from '../runtime/loop';
import { natively } from '../runtime/meter';
import { fault } from '../runtime/report';
import { device, isIOS } from '../runtime/setup';
import { sheets } from '../views/modal';
import { scrollTo, scrollView } from '../views/scroll-view';
import { find, isShown, matches, type Name } from './look';

/** How many milliseconds to wait after a tap, so that a sheet has time to open or close. */
const AFTER_A_TAP = 900;

/** How many points a finger may slide during a tap. A gesture that begins earlier takes the tap away. */
const SLIDE = 7;

export function middleOf({ frame }: View): Point {
	return { x: frame.x + frame.width / 2, y: frame.y + frame.height / 2 };
}

/** Returns the area in which a view takes touches. It may reach beyond the view's parent. */
export function touchAreaOf({ props, frame }: View): Frame {
	const slop = props.hitSlop;
	const all = typeof slop === 'number' ? slop : 0;
	const edges = { left: all, top: all, right: all, bottom: all, ...(slop as object) };
	return {
		x: frame.x - edges.left,
		y: frame.y - edges.top,
		width: frame.width + edges.left + edges.right,
		height: frame.height + edges.top + edges.bottom,
	};
}

/** Returns the view that a touch at this point reaches. */
function viewAt(point: Point, view: View): View | undefined {
	const { pointerEvents, overflow, opacity } = view.props;
	if (!isShown(view) || !isDrawn(view) || pointerEvents === 'none') return undefined;
	if (isIOS && opacity === 0) return undefined;
	const { x, y, width, height } = touchAreaOf(view);
	const isInside = point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
	if (!isInside && (overflow === 'hidden' || overflow === 'scroll')) return undefined;
	const level = ({ props }: View) => Number(props.zIndex ?? 0);
	const inner = pointerEvents === 'box-only' ? [] : heldBy(view);
	// Views on the same level are compared by their index too, because the engine's sort isn't stable.
	const topFirst = [...inner].sort(
		(a, b) => level(b) - level(a) || inner.indexOf(b) - inner.indexOf(a),
	);
	for (const child of topFirst) {
		const found = viewAt(point, child);
		if (found) return found;
	}
	return isInside && pointerEvents !== 'box-none' ? view : undefined;
}

const viewUnder = (point: Point) => viewAt(point, sheets().at(-1) ?? screen);

/** Scrolls the views around a view until its middle is visible. */
export async function reveal(view: View): Promise<void> {
	for (const around of view.lineage.slice(1)) {
		if (around.isModal) return;
		if (behaviours.get(around.name) !== scrollView) continue;
		const [middle, { x, y, width, height }] = [middleOf(view), around.frame];
		const way = (place: number, size: number) => (place < 0 || place > size ? place - size / 2 : 0);
		const [right, down] = [way(middle.x - x, width), way(middle.y - y, height)];
		if (!right && !down) continue;
		scrollTo(around, around.scroll.x + (device.isRTL ? -right : right), around.scroll.y + down);
		await wait(100);
	}
}

/** Starts a touch on a view. The returned function ends it with the given event. */
function putFinger(view: View, point: Point) {
	const place = { pageX: point.x, pageY: point.y, locationX: 1, locationY: 1 };
	const finger = { identifier: 0, target: view.tag, timestamp: now() + 1, ...place };
	emitInput(view, 'topTouchStart', { ...finger, touches: [finger], changedTouches: [finger] });
	return (end: 'topTouchEnd' | 'topTouchCancel') =>
		emitInput(view, end, { ...finger, touches: [], changedTouches: [finger] });
}

/** Taps a point of the screen for a short time, and waits until the editor has reacted. */
export async function tapAt(point: Point): Promise<void> {
	const lift = natively(() => putFinger(viewUnder(point)!, point));
	await wait(50);
	natively(() => lift('topTouchEnd'));
	await wait(AFTER_A_TAP);
}

/** Presses a view until its long press takes effect, and waits until the editor has reacted. */
export async function hold(view: View): Promise<void> {
	const press = gestureAround(view, 'LongPress');
	for (const state of ['began', 'active', 'ended'] as const) press(state);
	await wait(AFTER_A_TAP);
}

/**
 * Scrolls a view to an offset by dragging its scroll bar or a view in it, and waits until the editor has
 * reacted.
 */
export async function scroll(view: View, y: number, held = view): Promise<void> {
	const lift = putFinger(held, middleOf(held));
	// The view begins to scroll when the finger has moved some points.
	if (held !== view) await wait(60);
	// iOS goes on with the touch. It's up to the list to take it from the view under the finger.
	if (!isIOS) lift('topTouchCancel');
	emitInput(view, 'topScrollBeginDrag');
	scrollTo(view, view.scroll.x, y);
	if (isIOS) lift('topTouchEnd');
	emitInput(view, 'topScrollEndDrag');
	await wait(AFTER_A_TAP);
}

export const isInOrAround = (one: View | undefined, other: View) =>
	Boolean(one && (one.lineage.includes(other) || other.lineage.includes(one)));

/** Whether a touch on the middle of a view reaches it without scrolling. */
export const isInReach = (view: View): boolean => isInOrAround(viewUnder(middleOf(view)), view);

/**
 * Taps the middle of a view for a short time. If the view is a text, the phone gives it the keyboard, and
 * `place` puts its caret where the finger is. `gap` is the time in milliseconds before each of the two.
 */
export async function touch(view: View, place?: () => void, gap = 0): Promise<void> {
	await reveal(view);
	const [lift, ...results] = natively(() => {
		const point = middleOf(view);
		let target = viewUnder(point);
		if (!target || !isInOrAround(target, view)) {
			fault(`A finger on ${view.toJSON()} at ${point.x},${point.y} meets ${target?.toJSON()}`);
			target = view;
		}
		if (
			gesturesAround(target, 'Pan').some(({ config }) => Number(config.activeOffsetYEnd) <= SLIDE)
		) {
			fault(`A finger that slides a little on ${view.toJSON()} drags the view around it`);
		}
		const end = putFinger(target, point);
		const takeFocus = () => behaviours.get(target.name)?.commands?.focus?.(target);
		const takeCaret = () => target === view && place?.();
		// On Android, a text has its new caret before it reports its focus. On iOS it is the other way round.
		const inOrder = isIOS ? [takeFocus, takeCaret] : [takeCaret, takeFocus];
		return [() => end('topTouchEnd'), ...inOrder];
	});
	await wait(50);
	natively(lift!);
	for (const result of results) {
		if (gap > 0) await wait(gap);
		natively(result);
	}
}

/**
 * Taps the middle of a view, or an option of the action sheet that iOS shows, and waits until the editor has
 * reacted.
 */
export async function tap(target: Name | View, place?: () => void): Promise<void> {
	if (typeof target !== 'string' && !(target instanceof RegExp)) await touch(target, place);
	else if (!chooseAction((option) => matches(target, option))) await touch(find(target));
	await wait(AFTER_A_TAP);
}
