/** Checks that everything can be seen: it must have a size, and lie where it belongs. */
import { screen } from '../fabric/tree';
import type { Frame, View } from '../fabric/view';
import { device } from '../runtime/setup';
import { focusedView } from '../views/keyboard';
import { sheets } from '../views/modal';
import { isScrollView } from '../views/scroll-view';
import { contents, describe, SLACK, surroundings, views } from './look';

/** Matches the views on which others may lie, and which may be larger than a view that crops them. */
export const BACKDROP = /Image|Gradient|WebView|Video/;

/** Returns the size of the area that two frames share. It is negative if they are apart. */
const common = (a: Frame, b: Frame) => ({
	width: Math.min(a.x + a.width, b.x + b.width) - Math.max(a.x, b.x),
	height: Math.min(a.y + a.height, b.y + b.height) - Math.max(a.y, b.y),
});

export function holds(outer: Frame, inner: Frame): boolean {
	const { width, height } = common(outer, inner);
	return width >= inner.width - SLACK && height >= inner.height - SLACK;
}

/** Whether a view has a background. The highest byte of a colour is its opacity. */
const hasBackground = ({ props }: View) => Number(props.backgroundColor) >>> 24 > 0;

const hasBorder = ({ props }: View) =>
	Object.keys(props).some((name) => /^border\w*Width$/.test(name) && Number(props[name]) > 0);

const crops = ({ props }: View) => props.overflow === 'hidden';

/** Whether a view is on a background that hides the other one completely, as a screen hides the one below. */
const covers = (view: View, other: View) =>
	surroundings(view).some(
		(around) =>
			hasBackground(around) && holds(around.frame, other.frame) && !other.lineage.includes(around),
	);

/** Whether a view has another `aspectRatio` than its style. This happens if only one side is limited. */
function isDistorted({ props, box }: View): boolean {
	const { aspectRatio, width, height } = props;
	const isAsked = aspectRatio != null && (width == null || height == null);
	return isAsked && !!box && Math.abs(box.height * Number(aspectRatio) - box.width) > SLACK;
}

/** Returns what is wrong with the place of a view. `room` is what the keyboard leaves of the window. */
function findFault(view: View, room: Frame): string | undefined {
	const { frame } = view;
	if (frame.width < 1 || frame.height < 1) return 'has no size';
	const around = surroundings(view);
	if (BACKDROP.test(view.name) && around.some(crops)) return undefined;
	// The user can scroll to everything in the content of a scroll view.
	const outermost = around.at(-1);
	const isScrolled = outermost?.parent && isScrollView(outermost.parent);
	if (!holds(isScrolled ? outermost.frame : room, frame)) return "can't be reached";
	const box = around.find((one) => hasBackground(one) || hasBorder(one));
	const left = around.find((one) => (one === box || crops(one)) && !holds(one.frame, frame));
	return left && `sticks out of ${describe(left)}`;
}

/** Lists the views that lie on each other. Only what scrolls together counts: a post may pass under a bar. */
function findOverlaps(shown: View[]): string[] {
	const placed = shown
		.filter(({ name }) => !BACKDROP.test(name))
		.map((view) => ({ view, frame: view.frame, layer: surroundings(view).at(-1) }));
	return placed.flatMap(({ view, frame, layer }, index) =>
		placed
			.slice(index + 1)
			.filter((other) => {
				const { width, height } = common(frame, other.frame);
				const isOn = width > SLACK && height > SLACK && layer === other.layer;
				return isOn && !covers(other.view, view);
			})
			.map((other) => `${describe(other.view)} lies on ${describe(view)}`),
	);
}

/**
 * Lists what can't be seen, or lies in a wrong place, on the topmost sheet, or on the screen if no sheet is
 * open.
 */
export function misplaced(): string[] {
	const top = sheets().at(-1) ?? screen;
	const keyboard = focusedView()?.lineage.includes(top) ? device.keyboardHeight : 0;
	const room = { x: 0, y: 0, width: device.width, height: device.height - keyboard };
	const shown = contents(top);
	const faults = shown.flatMap((view) => {
		const fault = findFault(view, room);
		return fault ? [`${describe(view)} ${fault}`] : [];
	});
	const distorted = views(top)
		.filter(isDistorted)
		.map((view) => `${describe(view)} doesn't have the aspectRatio of its style`);
	return [...faults, ...distorted, ...findOverlaps(shown)];
}
