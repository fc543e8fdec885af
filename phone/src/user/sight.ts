/** Finds out what the user can bring into sight by scrolling. */
import { screen } from '../fabric/tree';
import type { Frame, View } from '../fabric/view';
import { device } from '../runtime/setup';
import { focusedView } from '../views/keyboard';
import { sheets } from '../views/modal';
import { isScrollView } from '../views/scroll-view';
import { SLACK, views } from './look';

const bottomOf = ({ y, height }: Frame) => y + height;

/** Returns the area that two frames share. Its size is negative if they are apart. */
export function common(a: Frame, b: Frame): Frame {
	const [x, y] = [Math.max(a.x, b.x), Math.max(a.y, b.y)];
	const right = Math.min(a.x + a.width, b.x + b.width);
	return { x, y, width: right - x, height: Math.min(bottomOf(a), bottomOf(b)) - y };
}

export function holds(outer: Frame, inner: Frame): boolean {
	const { width, height } = common(outer, inner);
	return width >= inner.width - SLACK && height >= inner.height - SLACK;
}

/** Whether a view has a background. The highest byte of a colour is its opacity. */
export const hasBackground = ({ name, props }: View): boolean =>
	name === 'BlurView' || Number(props.backgroundColor) >>> 24 > 0;

/** The topmost sheet, or the screen if no sheet is open. */
export interface Scene {
	top: View;
	/** The position of each view in the order in which they are drawn. */
	order: Map<View, number>;
	backgrounds: { view: View; frame: Frame; at: number }[];
	/** What the keyboard leaves of the window. */
	room: Frame;
	/** The result of `sightOf` for what is in each scroll view. */
	sights: Map<View, Frame>;
}

export function lookAround(): Scene {
	const top = sheets().at(-1) ?? screen;
	const order = new Map(views(top).map((view, at) => [view, at]));
	const keyboard = focusedView()?.lineage.includes(top) ? device.keyboardHeight : 0;
	return {
		top,
		order,
		backgrounds: [...order]
			.filter(([view]) => hasBackground(view))
			.map(([view, at]) => ({ view, at, frame: view.frame })),
		room: { x: 0, y: 0, width: device.width, height: device.height - keyboard },
		sights: new Map(),
	};
}

/** Returns the nearest scroll view around a view in the same sheet. */
function scrollerOf(view: View): View | undefined {
	let around = view.parent;
	while (around && !around.isModal && !isScrollView(around)) around = around.parent;
	return around?.isModal ? undefined : around;
}

/** Returns the area in which the user sees a view now: what the keyboard and the bars above it leave free. */
export function sightOf(scene: Scene, view: View): Frame {
	const scroller = scrollerOf(view);
	if (!scroller) return scene.room;
	const known = scene.sights.get(scroller);
	if (known) return known;
	const sight = common(scroller.frame, reachOf(scene, scroller));
	const bars = scene.backgrounds
		.filter(
			({ view, at, frame }) =>
				at > scene.order.get(scroller)! &&
				frame.y > sight.y &&
				common(frame, sight).width >= sight.width - SLACK &&
				!view.lineage.includes(scroller),
		)
		.sort((a, b) => bottomOf(b.frame) - bottomOf(a.frame));
	for (const { frame } of bars) {
		const isAtEdge = bottomOf(frame) >= bottomOf(sight) - SLACK;
		if (isAtEdge) sight.height = Math.min(sight.height, frame.y - sight.y);
	}
	scene.sights.set(scroller, sight);
	return sight;
}

/** Returns the area in which a view has to be so that the user can see it, after scrolling if necessary. */
export function reachOf(scene: Scene, view: View): Frame {
	const { x, y, width, height } = sightOf(scene, view);
	const scroller = scrollerOf(view);
	if (!scroller) return scene.room;
	const [{ frame }, content] = [scroller, scroller.children.at(-1)!.frame];
	const left = Math.max(0, frame.x - content.x);
	const up = Math.max(0, frame.y - content.y);
	const right = Math.max(0, content.x + content.width - frame.x - frame.width);
	const down = Math.max(0, bottomOf(content) - bottomOf(frame));
	return { x: x - left, y: y - up, width: width + left + right, height: height + up + down };
}
