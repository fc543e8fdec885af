import { emit } from '../fabric/events';
import { type Behaviour, behaviours, type View } from '../fabric/view';

const within = (value: number, most: number) => Math.max(0, Math.min(value, most));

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
		contentOffset: { ...view.scroll },
		contentInset,
		contentSize: { width: content.width, height: content.height },
		layoutMeasurement: { width: box.width, height: box.height },
		zoomScale: 1,
	});
}

export const scrollView: Behaviour = {
	commands: { scrollTo, scrollToEnd: (view) => scrollTo(view, Infinity, Infinity) },
};

export const isScrollView = ({ name }: View): boolean => behaviours.get(name) === scrollView;
