/**
 * React Native doesn't put a view on the screen that only arranges others: their next ancestor holds them
 * there. When the properties that decide about this change, the views inside are taken off the screen and
 * added to another view. The same happens to views whose order changes.
 */
import { isIOS } from '../runtime/setup';
import type { Props, View } from './view';

/** Matches the handlers that keep a view on the screen. */
const TOUCH = /^on(Pointer|Touch|Click|(Move|Start)ShouldSet|Responder|GotPointer|LostPointer)/;

/** Whether a view with these properties holds the views inside it on the screen. */
function holdsViews(props: Props): boolean {
	const { transform, opacity = 1, importantForAccessibility = 'auto' } = props;
	return (
		props.collapsable === false ||
		opacity !== 1 ||
		importantForAccessibility !== 'auto' ||
		props.display === 'none' ||
		props.overflow === 'hidden' ||
		/^(none|box-only)$/.test(String(props.pointerEvents)) ||
		(Array.isArray(transform) && transform.length > 0) ||
		(props.zIndex != null && props.position !== 'static') ||
		Boolean(
			props.accessible ||
			props.nativeID ||
			props.shadowColor ||
			props.accessibilityElementsHidden ||
			props.accessibilityViewIsModal ||
			(!isIOS && props.elevation),
		) ||
		Object.keys(props).some((name) => props[name] && TOUCH.test(name))
	);
}

/** Whether a view with these properties shows something itself. */
const isVisible = (props: Props): boolean =>
	Boolean(props.backgroundColor || props.testID || props.boxShadow || props.outlineWidth) ||
	Object.keys(props).some((name) => /^border\w*Width$/.test(name) && props[name] != null);

/** Whether React Native puts a view on the screen, where it can be touched. */
export const isPutOnScreen = ({ name, props }: View): boolean =>
	name !== 'RCTView' || holdsViews(props) || isVisible(props);

/** Whether a view that gets new properties begins or ceases to hold the views inside it. */
export const changesHold = ({ name }: View, before: Props, now: Props): boolean =>
	name === 'RCTView' && holdsViews(before) !== holdsViews(now);

/** Returns the views that React Native adds anew because their order has changed. `kept` has the former order. */
export function listMoved(kept: readonly View[], children: readonly View[]): View[] {
	const added = new Set<View>();
	let now = 0;
	return kept.filter((child) => {
		while (child !== children[now] && !added.has(child)) added.add(children[now++]!);
		if (added.has(child)) return true;
		now++;
		return false;
	});
}
