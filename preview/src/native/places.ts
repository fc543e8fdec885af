/**
 * A phone tells a view of a new place as well as of a new size; a browser observes sizes alone. A
 * view moves when another changes its size, or when its siblings come, go or change places.
 */
import type { LayoutChangeEvent } from 'react-native';

type Listener = (event: LayoutChangeEvent) => void;

/** Where react-native-web keeps the listener of a view's last drawing. */
type Observed = HTMLElement & { __reactLayoutHandler?: Listener };

const places = new Map<Observed, { x: number; y: number }>();
const siblings = new MutationObserver(checkSoon);
let isDue = false;

/** A view's place in its parent. */
function placeOf({ offsetLeft, offsetTop, offsetParent, parentElement: parent }: HTMLElement) {
	return !parent || offsetParent === parent
		? { x: offsetLeft, y: offsetTop }
		: { x: offsetLeft - parent.offsetLeft, y: offsetTop - parent.offsetTop };
}

function check(): void {
	isDue = false;
	// All are measured before any listener changes the page.
	const moved = [...places].flatMap(([view, before]) => {
		if (!view.isConnected) places.delete(view);
		if (!view.offsetParent) return [];
		const { x, y } = placeOf(view);
		if (x === before.x && y === before.y) return [];
		return [{ target: view, layout: { x, y, width: view.offsetWidth, height: view.offsetHeight } }];
	});
	for (const nativeEvent of moved) {
		nativeEvent.target.__reactLayoutHandler?.({ nativeEvent } as unknown as LayoutChangeEvent);
	}
}

function checkSoon(): void {
	if (!isDue) requestAnimationFrame(check);
	isDue = true;
}

/** A listener for `onLayout` that also hears when its view has only moved. */
export const withPlaces =
	(listener: Listener): Listener =>
	(event) => {
		const { target } = event.nativeEvent as unknown as { target: Observed };
		if (target.parentElement) siblings.observe(target.parentElement, { childList: true });
		places.set(target, placeOf(target));
		checkSoon();
		listener(event);
	};
