/**
 * Calls `onLayout` also if a view has only moved, as a phone does. react-native-web only observes sizes. A
 * view moves if another view changes its size, or if its siblings are added, removed or reordered.
 */
import type { LayoutChangeEvent } from 'react-native';

type Listener = (event: LayoutChangeEvent) => void;

/** A view's element, with the property in which react-native-web keeps the latest `onLayout` listener. */
type Observed = HTMLElement & { __reactLayoutHandler?: Listener };

const places = new Map<Observed, { x: number; y: number }>();
const siblings = new MutationObserver(checkSoon);
let isDue = false;

/** Returns a view's position within its parent. */
function placeOf({ offsetLeft, offsetTop, offsetParent, parentElement: parent }: HTMLElement) {
	return !parent || offsetParent === parent
		? { x: offsetLeft, y: offsetTop }
		: { x: offsetLeft - parent.offsetLeft, y: offsetTop - parent.offsetTop };
}

function check(): void {
	isDue = false;
	// Measures all views before any listener is called, because listeners may change the page.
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

/** Wraps a listener for `onLayout`, so that it is also called if its view has only moved. */
export const withPlaces =
	(listener: Listener): Listener =>
	(event) => {
		const { target } = event.nativeEvent as unknown as { target: Observed };
		if (target.parentElement) siblings.observe(target.parentElement, { childList: true });
		places.set(target, placeOf(target));
		checkSoon();
		listener(event);
	};
