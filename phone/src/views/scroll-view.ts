import { emit } from '../fabric/events';
import { type Behaviour, behaviours, type View } from '../fabric/view';
import { device, isIOS } from '../runtime/setup';

const within = (value: number, most: number) => Math.max(0, Math.min(value, most));

/**
 * Converts a distance from the start of a row to the offset by which Android knows it, or the other way
 * round: Android counts from the left in every language.
 */
const turn = (view: View, x: number): number =>
	device.isRTL && !isIOS ? (view.children.at(-1)?.box?.width ?? 0) - (view.box?.width ?? 0) - x : x;

/** Scrolls to a place, whose `x` is its distance from the start of the row. */
export function scrollTo(view: View, x: number, y: number): void {
	const content = view.children.at(-1)?.box;
	const { box, scroll } = view;
	if (!box || !content) return;
	const contentInset = {
		top: 0,
		left: 0,
		bottom: 0,
		right: 0,
		...(view.props.contentInset as object),
	};
	view.scroll = {
		x: within(x, content.width - box.width),
		y: within(y, content.height - box.height + contentInset.bottom),
	};
	if (view.scroll.x === scroll.x && view.scroll.y === scroll.y) return;
	emit(view, 'topScroll', {
		contentOffset: { x: turn(view, view.scroll.x), y: view.scroll.y },
		contentInset,
		contentSize: { width: content.width, height: content.height },
		layoutMeasurement: { width: box.width, height: box.height },
		zoomScale: 1,
		responderIgnoreScroll: !isIOS,
	});
}

export const scrollView: Behaviour = {
	commands: {
		scrollTo: (view, x: number, y: number) => scrollTo(view, turn(view, x), y),
		scrollToEnd: (view) => scrollTo(view, turn(view, Infinity), Infinity),
	},
};

export const isScrollView = ({ name }: View): boolean => behaviours.get(name) === scrollView;
