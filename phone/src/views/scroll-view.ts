import { emit } from '../fabric/events';
import { type Behaviour, behaviours, type View } from '../fabric/view';
import { fault } from '../runtime/report';
import { device, isIOS } from '../runtime/setup';

const within = (value: number, most: number) => Math.max(0, Math.min(value, most));

/**
 * Converts a distance from the start of a row to the offset by which phones know it, or the other way round:
 * they count from the left in every language.
 */
const turn = (view: View, x: number): number => (device.isRTL ? roomIn(view) - x : x);

/** Returns by how much the content of a row is wider than the row. */
const roomIn = ({ children, box }: View): number =>
	(children.at(-1)?.box?.width ?? 0) - (box?.width ?? 0);

/** Scrolls as a command of the script does, which must not reach a row in which iOS would move the content away. */
function obey(view: View, x: number, y: number): void {
	if (isIOS && device.isRTL && roomIn(view) < -1) {
		fault(`iOS moves the content of a row that it doesn't fill (${view.owners})`);
	}
	scrollTo(view, turn(view, x), y);
}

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
		scrollTo: obey,
		scrollToEnd: (view) => obey(view, Infinity, Infinity),
	},
};

export const isScrollView = ({ name }: View): boolean => behaviours.get(name) === scrollView;
